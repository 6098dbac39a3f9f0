/*
 * Turns XML text into a tree of XmlNode by recursive descent. Reader keeps one view of the unread
 * rest, and each step cuts off what it has consumed. Root() skips the prolog and hands over to
 * Element(), which reads name and attributes; Content() then reads text and children, calling
 * Element() again for each nested one. A failure anywhere ends the whole reading without a result,
 * and whatever follows the root element is not looked at.
 */
#include "ChatMacros/CXMLMng.h"

#include <algorithm>
#include <cstdlib>

namespace {

// Limits the recursion, so that deeply nested input can't exhaust the stack. The root has depth 0,
// which allows 65 levels.
constexpr int Deepest = 64;
constexpr std::string_view Blanks = " \t\r\n";

// Each function continues where the previous one has stopped, and returns false when the file is malformed.
class Reader {
public:
    explicit Reader(std::string_view file) : m_rest{file} {}

    bool Root(XmlNode& node) {
        Skip("\xEF\xBB\xBF"); // a mark that some editors write at the start
        return Misc() && Skip("<") && Element(node, 0);
    }

private:
    bool Skip(std::string_view text) {
        if (!m_rest.starts_with(text)) return false;
        m_rest.remove_prefix(text.size());
        return true;
    }
    // Leaves the ending character unread, unlike Through(), which consumes its end. If none is
    // found, it takes all the rest.
    std::string_view Until(std::string_view ends) {
        const auto found = m_rest.substr(0, m_rest.find_first_of(ends));
        m_rest.remove_prefix(found.size());
        return found;
    }
    // find_first_not_of gives npos when only blanks remain; min turns that into the whole rest.
    void SkipBlanks() { m_rest.remove_prefix(std::min(m_rest.find_first_not_of(Blanks), m_rest.size())); }
    std::optional<std::string_view> Through(std::string_view end) {
        const auto at = m_rest.find(end);
        if (at == m_rest.npos) return {};
        const auto found = m_rest.substr(0, at);
        m_rest.remove_prefix(at + end.size());
        return found;
    }

    // Skips declarations and comments before the root element.
    bool Misc() {
        for (SkipBlanks(); !m_rest.empty(); SkipBlanks()) {
            // The test for a comment has to precede the one for "<!", or a ">" inside a comment
            // would end it. If nothing matches, the "<" stays unread for Root().
            const auto end = Skip("<?") ? "?>" : Skip("<!--") ? "-->" : Skip("<!") ? ">" : "";
            if (!*end) return true;
            if (!Through(end)) return false;
        }
        return false;
    }

    // Expects that the caller has consumed the "<".
    bool Element(XmlNode& node, int depth) {
        if (depth > Deepest) return false;
        node.name = Until(" \t\r\n/>");
        if (node.name.empty()) return false;
        while (true) {
            SkipBlanks();
            if (Skip("/>")) return true;
            if (Skip(">")) return Content(node, depth);
            const std::string name{Until(" \t\r\n=/>")};
            SkipBlanks();
            if (name.empty() || !Skip("=")) return false;
            SkipBlanks();
            // The value runs to the same quote that opened it, so the other quote may occur
            // inside.
            const char* quote = Skip("'") ? "'" : Skip("\"") ? "\"" : nullptr;
            const auto value = quote ? Through(quote) : std::nullopt;
            if (!value) return false;
            node.attributes.emplace_back(name, Plain(*value));
        }
    }

    // Text becomes a nameless child, in order with the elements. Pieces made only of blanks are
    // dropped; others keep their blanks.
    bool Content(XmlNode& node, int depth) {
        const auto add = [&](std::string text) {
            if (text.find_first_not_of(Blanks) != text.npos)
                node.children.push_back({.text = std::move(text)});
        };
        while (!m_rest.empty()) {
            add(Plain(Until("<")));
            if (Skip("</")) {
                const auto name = Through(">");
                // Cutting at blanks lets "</a >" close "a".
                return name && name->substr(0, name->find_first_of(Blanks)) == node.name;
            }
            if (Skip("<!--")) {
                if (!Through("-->")) return false;
            } else if (Skip("<![CDATA[")) {
                const auto text = Through("]]>");
                if (!text) return false;
                // Added without Plain(), so "&lt;" in such a section stays as written.
                add(std::string{*text});
            } else if (!Skip("<") || !Element(node.children.emplace_back(), depth + 1)) {
                return false;
            }
        }
        return false;
    }

    // Replaces entities in a single pass: "&amp;lt;" becomes "&lt;" and isn't decoded again.
    // Unknown entities are copied literally, and carriage returns are dropped.
    static std::string Plain(std::string_view text) {
        constexpr std::pair<std::string_view, char> entities[] = {
            {"&lt;", '<'}, {"&gt;", '>'}, {"&amp;", '&'}, {"&quot;", '"'}, {"&apos;", '\''}};
        std::string plain;
        while (!text.empty()) {
            const auto entity = std::ranges::find_if(
                entities, [&](const auto& known) { return text.starts_with(known.first); });
            const bool is = entity != std::end(entities);
            if (is || text[0] != '\r') plain += is ? entity->second : text[0];
            text.remove_prefix(is ? entity->first.size() : 1);
        }
        return plain;
    }

    std::string_view m_rest;
};

} // namespace

std::string XmlNode::Attribute(std::string_view wanted) const {
    // The first of several equal names wins, and a missing attribute looks the same as an empty
    // one.
    for (const auto& [key, value] : attributes)
        if (key == wanted) return value;
    return "";
}

double XmlNode::Number(std::string_view wanted) const {
    // Missing or non-numeric values give 0.
    return std::strtod(Attribute(wanted).c_str(), nullptr);
}

std::optional<XmlNode> ReadXml(std::string_view file) {
    XmlNode root;
    // A partly filled tree is discarded here.
    if (!Reader{file}.Root(root)) return {};
    return root;
}
