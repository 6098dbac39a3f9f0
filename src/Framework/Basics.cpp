#include "Framework/Basics.h"

Basics::Basics(const Machine& machine, const Settings& settings, XLog& log)
    : exit{log,
           settings.Name,
           {.showError = [&](const auto& caption,
                             const auto& text) { machine.showBox(BoxKind::Error, caption, text); },
            .stopLoading = [this] { stopLoading(); },
            .closeWindow = [this] { closeRequested = true; },
            .quit = [this] { quitRequested = true; }}},
      folder{machine.gameFolder, static_cast<std::uint8_t>(settings.TextMask), log, exit} {
    folder.SetFailureTitle([this] { return messages.GetGameText(1, 0); });
    messages.LoadFile(folder, "data\\ext\\misc_05.dat");
}
