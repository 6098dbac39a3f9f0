#pragma once
// A story that a person tells: the world darkens behind the person's portrait and the text, page by page.

#include "Interface/Window.h"
#include "Quests/QuestPictures.h"
#include "Quests/StoryPages.h"

class Conversation;

class Story final : public window {
public:
    static constexpr int Id = WindowId::Story;

    Story(Ui& ui, const ImageSource& files, Conversation& conversation);

    // When the pages only continue the current story, the player stays on the same page.
    void Tell(std::vector<StoryPage> pages);
    void Wait(); // until the server answers; meanwhile the player can only leave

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
    StoryPictures m_shown; // the numbers of the visible pictures
    Hook m_held;
};
