/*
 * Plays chat scripts, a limited number of steps in each frame. Drop, Load and Add parse a file and
 * queue it in m_waiting; Update then calls Step until a pause is still running or the frame's
 * steps are used up. m_running is a stack of positions in the first script, one for each open
 * element, and points into that script, so the script may only be removed once the stack is empty.
 * Named values outlive a script, and the next one can use them.
 */
#include "ChatMacros/ChatMacros.h"

#include "Platform/FileSystem.h"
#include "Play/Chat/Chat.h"

#include <charconv>

namespace {

constexpr std::string_view Ending = ".cs.xml";
constexpr std::size_t MostSteps = 100; // in each frame

// Text that doesn't start with a number gives 0, and so does a number too large for an int;
// "12abc" gives 12.
int ToNumber(std::string_view text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// How often a loop is played; with a step below 1 only once.
int TurnsOf(const XmlNode& loop) {
    const auto start = ToNumber(loop.Attribute("start")), end = ToNumber(loop.Attribute("end")),
               step = ToNumber(loop.Attribute("step"));
    if (start >= end) return 0;
    // The end itself isn't played: from 1 to 4 by 1 gives (3 + 0) / 1 = 3 turns, by 2 it gives (3
    // + 1) / 2 = 2, with 1 and 3.
    return step < 1 ? 1 : static_cast<int>((std::int64_t{end} - start + step - 1) / step);
}

} // namespace

ChatMacros::ChatMacros(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_places.Attach({
        {FileDropPlace::ChatMacros, &ChatMacros::Drop},
        {MovePlace::ChatMacros, &ChatMacros::Update},
        {ResetPlace::InterfaceFlags, &ChatMacros::Clear},
    });
}

void ChatMacros::Clear() {
    m_running.clear();
    m_waiting.clear();
}

bool ChatMacros::Drop(const std::string& path) {
    if (!path.ends_with(Ending)) return false;
    if (m_game.state.inGame()) Load(path);
    return true;
}

bool ChatMacros::Load(const std::string& path) {
    const auto file = ReadWholeFile(path);
    if (file && Add({reinterpret_cast<const char*>(file->data()), file->size()})) return true;
    // "The file is invalid", "There is no such file".
    const auto* why = file ? "파일의 데이터가 바르지 않습니다." : "파일이 없습니다.";
    m_game.world.notices.add_notice_line("$6" + FromUtf8(why), NoticeColour::Blue);
    return false;
}

bool ChatMacros::Add(std::string_view file) {
    auto script = ReadXml(file);
    if (!script) return false;
    if (!playing()) {
        m_delay = 0;
        m_since = m_game.world.now();
    }
    // A deque leaves its other elements in place here, so the pointers in m_running stay valid.
    m_waiting.push_back(std::move(*script));
    return true;
}

void ChatMacros::Update() {
    for (std::size_t steps = 0; playing() && steps < MostSteps; ++steps) {
        const auto now = m_game.world.now();
        const auto passed = static_cast<double>(now - m_since);
        if (m_delay > passed) return;
        // A pause of 2000 that is noticed after 2030 leaves -30, and the next pause of 2000 then
        // lasts 1970 from now.
        if (m_delay > 0) { // if the last pause was too long, the next one is shorter
            m_delay -= passed;
            m_since = now;
        }
        Step();
    }
}

bool ChatMacros::Step() {
    if (m_running.empty()) {
        m_running.push_back({&m_waiting.front()});
        return true;
    }
    Progress& place = m_running.back();
    const auto& children = place.node->children;
    if (place.child < children.size()) {
        const auto& child = children[place.child];
        if (child.name.empty() && m_running.size() > 1) return Say(place, child.text);
        // Moved on first, because Enter may push to m_running, which can move its elements and
        // leave place dangling.
        ++place.child;
        return Enter(child);
    }
    if (--place.turns > 0 && !children.empty()) {
        place.child = 0;
        return true;
    }
    m_running.pop_back();
    if (m_running.empty()) m_waiting.pop_front();
    return true;
}

bool ChatMacros::Enter(const XmlNode& node) {
    if (node.name == "Delay") return Wait(node.Number("time"));
    if (node.name == "Value") m_values[node.Attribute("name")] = node.Attribute("value");
    if (node.name == "Chat") m_running.push_back({&node});
    if (node.name == "Loop") {
        // The counter is set even when the loop has no turns.
        m_values[node.Attribute("name")] = std::to_string(ToNumber(node.Attribute("start")));
        if (const int turns = TurnsOf(node); turns > 0) m_running.push_back({.node = &node, .turns = turns});
    }
    return true;
}

// Says one line of a text after its pause. After the last line a loop starts its next turn.
bool ChatMacros::Say(Progress& place, const std::string& text) {
    auto lines = SplitString(text, "\n", true);
    std::erase_if(lines, [](const auto& line) { return line.find_first_not_of(" \t") == line.npos; });
    if (place.line >= lines.size()) {
        place.line = 0;
        ++place.child;
        if (place.node->name != "Loop") return true;
        // Enter has already fixed the number of turns, so a Value that changes the counter doesn't
        // change how often the loop runs.
        auto& counter = m_values[place.node->Attribute("name")];
        const auto next = std::int64_t{ToNumber(counter)} + ToNumber(place.node->Attribute("step"));
        counter = std::to_string(next);
        return true;
    }
    // The first call for a line starts its pause and returns; the next one finds paused set and
    // says the line. Without a pause the first call says it at once.
    if (!std::exchange(place.paused, true) && !Wait(place.node->Number("intarvalTime"))) return false;
    place.paused = false;
    const auto line = ExpandValues(lines[place.line++]);
    m_game.chat.SubmitChatLine(line);
    return true;
}

bool ChatMacros::Wait(double seconds) {
    // Written this way so that NaN counts as no pause too.
    if (!(seconds > 0)) return true;
    m_delay += seconds * 1000;
    return false;
}

// Replaces "#name#" by the value of that name, or removes it when there is none. "##" becomes "#".
std::string ChatMacros::ExpandValues(std::string_view line) const {
    std::string expanded;
    bool isName = false;
    // Every second piece is a name: "a#who#b" gives "a", "who" and "b".
    for (const auto& piece : SplitString(line, "#")) {
        if (!isName)
            expanded += piece;
        else if (piece.empty()) // even when a loop without a name counts
            expanded += '#';
        else if (const auto value = m_values.find(piece); value != m_values.end())
            expanded += value->second;
        isName = !isName;
    }
    return expanded;
}
