#pragma once
// Whoever has something to tell darkens the world around himself: his picture and his words, page by page.

#include "Interface/Window.h"
#include "Quests/QuestPictures.h"
#include "Quests/StoryPages.h"

class Conversation;

class Story final : public window {
public:
    static constexpr int Id = WindowId::Story;

    Story(Ui& ui, const ImageSource& files, Conversation& conversation);

    // He goes on with the same pages when some more have come.
    void Tell(std::vector<StoryPage> pages);
    void Wait(); // until the server says more; the player can only leave

private:
    bool IsLast() const { return m_page + 1 >= m_pages.size(); }
    void Turn(std::size_t page);
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    void DrawSpeaker(const Canvas& canvas, const std::string& name) const;

    Conversation& m_conversation;
    QuestPictures m_files;
    std::vector<StoryPage> m_pages;
    std::size_t m_page = 0;
    ImgRecord m_frame, m_scene, m_figure;
    StoryPictures m_shown; // the numbers of these
    Hook m_held;
};
