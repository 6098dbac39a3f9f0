#include "Framework/Basics.h"

#include "Data/NeededFiles.h"
#include "Support/TextCode.h"

#include <exception>

namespace {

// The only one that the text table can't hold.
constexpr auto NoTexts =
    "无法读取游戏文字，请修复游戏。The game's texts can't be read; please repair the game.";

constexpr std::size_t MostLines = 12; // that a player reads

void AddOnce(std::vector<std::string>& errors, std::string error) {
    if (std::ranges::find(errors, error) == errors.end()) errors.push_back(std::move(error));
}

} // namespace

std::string WhatWasThrown() {
    try {
        throw;
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "unknown error";
    }
}

Basics::Basics(const Machine& machine, const Settings& settings, XLog& log)
    : exit{log,
           settings.Name,
           {.showError =
                [this](const auto&, const auto& text) {
                    std::scoped_lock held{m_mutex};
                    AddOnce(m_errors, text);
                },
            .stopLoading = [this] { stopLoading(); },
            .closeWindow = [this] { closeRequested = true; },
            .quit = [this] { quitRequested = true; }}},
      folder{machine.gameFolder, static_cast<std::uint8_t>(settings.TextMask), log, exit} {
    folder.SetFailureTitle([this] { return FailureTitle(); });
    messages.LoadFile(folder, "data\\ext\\misc_05.dat");
}

std::string Basics::FailureTitle() const {
    return messages.groups().empty() ? FromUtf8(NoTexts) : messages.GetGameText(1, 0);
}

void Basics::TellErrors(const Machine& machine, const Settings& settings) {
    std::scoped_lock held{m_mutex};
    if (m_errors.empty()) return;
    // Loading stops at the first one. Whoever repairs the game wants to know them all.
    for (const auto name : NeededFiles())
        if (!folder.Exists(name)) AddOnce(m_errors, ToUtf8(Sprintf("%s [%s]", FailureTitle(), name)));
    if (m_errors.size() > MostLines) {
        m_errors.resize(MostLines);
        m_errors.emplace_back("...");
    }
    machine.showBox(BoxKind::Error, Sprintf("%s - Error!", settings.Name), JoinStrings(m_errors, "\n"));
    m_errors.clear();
}
