/*
 * Builds pages from a story's lines, carrying the scene from page to page. A Speaker line counts
 * as a heading only at the start of a page; elsewhere its text is spoken.
 */
#include "Quests/StoryPages.h"

std::vector<StoryPage> MakePages(std::span<const StoryLine> lines) {
    std::vector<StoryPage> pages;
    int scene = StoryPictures::None;
    bool begins = true;
    for (const StoryLine& line : lines) {
        const bool introduces = begins && line.kind == StoryLine::Speaker;
        if (begins) pages.emplace_back();
        StoryPage& page = pages.back();
        if (introduces) {
            page.speaker = line.text;
            page.pictures = line.pictures;
        } else {
            page.lines.push_back(line.text);
        }
        // The old scene stays until there is a new one.
        if (begins)
            scene = page.pictures.scene =
                introduces && line.pictures.scene >= 0 ? line.pictures.scene : scene;
        // Kind 1 ends the page, and kind 2 also puts the buttons in the middle.
        begins = line.kind >= StoryLine::Ends;
        page.buttonsInTheMiddle = begins && line.kind % 2 == 0;
    }
    return pages;
}
