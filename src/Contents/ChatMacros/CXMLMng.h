#pragma once
// Reads small XML files that players write. Texts stay in the game's code page.
//
//     const auto script = ReadXml(text);                 // nothing when it is malformed
//     for (const XmlNode& node : script->children)
//         if (node.name == "Delay") Wait(node.Number("time"));

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct XmlNode {
    std::string name = {}; // empty for a text
    std::string text = {};
    std::vector<std::pair<std::string, std::string>> attributes = {};
    std::vector<XmlNode> children = {};

    std::string Attribute(std::string_view wanted) const; // empty when there is no such attribute
    double Number(std::string_view wanted) const;         // 0 when it isn't a number
};

std::optional<XmlNode> ReadXml(std::string_view file); // returns the root element
