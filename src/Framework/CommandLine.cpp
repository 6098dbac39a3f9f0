/*
 * Recognises the converter's command line by its file ending and splits any other into the values
 * for an automatic login.
 */
#include "Framework/CommandLine.h"

#include "Support/TextCode.h"

bool IsConverterCommandLine(std::string_view commandLine) {
    // Without a separator, npos + 1 wraps to 0, so the whole text is the file name.
    const auto fileName = commandLine.substr(commandLine.find_last_of("/\\:") + 1);
    const auto dot = fileName.rfind('.');
    return dot != std::string_view::npos && fileName.substr(dot) == ".txt";
}

std::optional<AutoLogin> ReadAutoLogin(std::string_view commandLine) {
    // The search starts at 1, so " a" still counts as one argument.
    if (commandLine.find(' ', 1) == std::string_view::npos) return {};
    auto words = SplitString(commandLine, " ");
    // A trailing blank creates an empty last argument, which counts.
    auto last = std::move(words.back());
    words.pop_back();
    std::erase(words, "");
    words.push_back(std::move(last));

    // "  a" leaves one word, so an empty second one is added. With four or more, the third value
    // stays empty.
    words.resize(std::max<std::size_t>(words.size(), 2));
    return AutoLogin{words[0], words[1], words.size() == 3 ? words[2] : ""};
}
