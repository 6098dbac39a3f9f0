/*
 * Turns a row's text or picture source into what is shown, depending on the kind that its variant
 * holds.
 */
#include "Interface/Rows.h"

#include "Interface/Ui.h"

std::string TextSource::Get(const TextDeal& texts, int copy, int number) const {
    if (auto* text = std::get_if<TextId>(&m_text)) return texts.GetGameText(*text + copy);
    if (auto* text = std::get_if<std::string>(&m_text)) return *text;
    return std::get<ByNumber<std::string>>(m_text)(number);
}

ImgRecord PictureSource::Get(const Ui& ui, int number, Milliseconds age) const {
    if (auto* id = std::get_if<PictureId>(&m_picture)) return ui.Picture(*id);
    if (auto* pictures = animation(); pictures && pictures->count > 0) {
        // With 3 pictures of 100 ms each, an age of 450 gives step 4: with onEnd the last picture
        // stays (offset 2), otherwise 4 % 3 shows offset 1. A duration of 0 counts as 1, to avoid
        // dividing by zero.
        auto step = age / std::max<Milliseconds>(1, pictures->each);
        auto count = static_cast<Milliseconds>(pictures->count);
        auto shown = pictures->first;
        shown.number += static_cast<int>(pictures->onEnd ? std::min(step, count - 1) : step % count);
        return ui.Picture(shown);
    }
    if (auto* id = std::get_if<ByNumber<PictureId>>(&m_picture)) return ui.Picture((*id)(number));
    if (auto* picture = std::get_if<ByNumber<ImgRecord>>(&m_picture)) return (*picture)(number);
    return {};
}
