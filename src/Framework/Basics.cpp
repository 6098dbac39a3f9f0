/*
 * Builds the things that the rest of the client relies on and, after its end, turns the collected
 * errors into one message box. Requests to end the client arrive in exit and become flags, which
 * the main loop tests.
 */
#include "Framework/Basics.h"

#include "Data/NeededFiles.h"
#include "Support/TextCode.h"

#include <algorithm>
#include <exception>

namespace {

// The only text that can't come from the table of texts.
constexpr auto NoTexts =
    "无法读取游戏文字，请修复游戏。The game's texts can't be read; please repair the game.";

constexpr TextId FilesAreMissing{1, 0};

constexpr std::size_t MostNames = 12; // limit for the box that the player reads

} // namespace

// Throws the current exception again to find out its type. Without one, "throw;" would terminate
// the program.
std::string WhatWasThrown() {
    try {
        throw;
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "unknown error";
    }
}

// The functions capture this and look up stopLoading only when called, so it can be replaced
// later.
Basics::Basics(const Machine& machine, const Settings& settings, XLog& log)
    : exit{log,
           {.stopLoading = [this] { stopLoading(); },
            .closeWindow = [this] { closeRequested = true; },
            .quit = [this] { quitRequested = true; }}},
      folder{machine.gameFolder, static_cast<std::uint8_t>(settings.TextMask), log, exit} {
    messages.LoadFile(folder, "data\\ext\\misc_05.dat");
}

void Basics::TellErrors(const Machine& machine, const Settings& settings) {
    auto [files, lines, bearable] = exit.TakeErrors();
    if (files.empty() && lines.empty()) return;
    if (!files.empty()) {
        // Loading stops at the first missing file, but a repair should include all of them.
        for (const auto name : NeededFiles())
            if (!folder.Exists(name) && std::ranges::find(files, name) == files.end())
                files.emplace_back(name);
        // Bearable files are named only along with files that ended the client; alone they open no
        // box.
        std::ranges::move(bearable, std::back_inserter(files));
        // With 15 files the box shows 12 names and "...", with exactly 12 it shows them all.
        if (files.size() > MostNames) {
            files.resize(MostNames);
            files.emplace_back("...");
        }
        // One file gives "text [a]"; several stand in brackets on a line each.
        lines.push_back(Sprintf(
            "%s%s[%s]", messages.groups().empty() ? NoTexts : ToUtf8(messages.GetGameText(FilesAreMissing)),
            files.size() == 1 ? " " : "\n", JoinStrings(files, "]\n[")));
    }
    machine.showBox(BoxKind::Error, Sprintf("%s - Error!", settings.Name), JoinStrings(lines, "\n"));
}
