#pragma once
// Reads the small XML files that players write. Their texts stay as they are: in the game's code page.
//
//     const auto script = ReadXml(text);                 // nothing when it is malformed
//     for (const XmlNode& node : script->children)
//         if (node.name == "Delay") Wait(node.Number("time"));

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct XmlNode {
    std::string name = {}; // empty: a text
    std::string text = {};
    std::vector<std::pair<std::string, std::string>> attributes = {};
    std::vector<XmlNode> children = {};

    std::string Attribute(std::string_view wanted) const; // empty without it
    double Number(std::string_view wanted) const;         // 0 for what is no number
};

std::optional<XmlNode> ReadXml(std::string_view file); // its root
