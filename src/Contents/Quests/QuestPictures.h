#pragma once
// The pictures of stories. They are large and rarely needed, so only the visible ones stay in memory.

#include "Data/Images.h"

class QuestPictures {
public:
    explicit QuestPictures(const ImageSource& files) : m_files{files} {}

    // Each function returns an empty picture when there is none of that number.
    ImgRecord Scene(int number) const;    // 512 x 384
    ImgRecord Prologue(int number) const; // 600 x 450
    ImgRecord Figure(int number) const;
    ImgRecord Frame() const; // for the text

private:
    ImgRecord ReadJpeg(const std::string& name, Size size) const;

    const ImageSource m_files;
};
