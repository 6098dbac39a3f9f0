#pragma once
// Small windows for founding and dissolving a guild, and for its mark.

#include "Guild/Guild.h"
#include "Guild/MarkUpload.h"
#include "Interface/Window.h"

class GuildDialog : public window {
protected:
    GuildDialog(Ui& ui, int id, const ImageFileName& images, int picture = 0);

    // Adds two buttons side by side, and a cross that does the same as the second one.
    void AddAnswers(int y, const std::array<TextSource, 2>& words, ButtonAction yes, ButtonAction no);
};

class GuildMakeUI final : public GuildDialog {
public:
    static constexpr int Id = WindowId::GuildMakeUI;

    GuildMakeUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void OnClose() override { message = 0; }
    void TakeName();

    Guild& m_guild;
};

class GuildCheckUI final : public GuildDialog {
public:
    static constexpr int Id = WindowId::GuildCheckUI;
    enum Mode { Founding = 1, Dissolving };

    GuildCheckUI(Ui& ui, Guild& guild);

    // Enter mustn't press a button here: the player may be typing when the window opens, and that could
    // dissolve the guild.
    ButtonRef ButtonOf(Key key) override {
        return key == Key::Enter && mode() == Dissolving ? nullptr : GuildDialog::ButtonOf(key);
    }

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;
    void Confirm();

    Guild& m_guild;
    std::vector<std::string> m_lines;
};

class GuildMarkRegistUI final : public GuildDialog {
public:
    static constexpr int Id = WindowId::GuildMarkRegistUI;

    GuildMarkRegistUI(Ui& ui, MarkUpload& upload);

private:
    void OnOpen(int mode) override;
    void Register();

    MarkUpload& m_upload;
};
