#pragma once
// Everything that the client reads once and keeps: the rules of the game, its texts and the pictures that no
// feature has to itself. The loading thread fills it; until the front end appears nobody else looks.

#include "Data/Challenges.h"
#include "Data/ImageBox.h"
#include "Data/SpriteSets.h"
#include "Data/Tables/GameData.h"
#include "Network/MarkedTexts.h"
#include "Places/LoadingPlaces.h"
#include "Support/Settings.h"

class GameFiles {
public:
    GameFiles(const ImageSource& source, CImageBox& images, const Settings& settings, LoadingPlaces& loading);

    void LoadFirst(); // what has to be there before the window opens

    GameData data;
    TextDeal messages8; // kept for whoever wants to look something up
    std::vector<ChallengeInfo> challenges;
    SpriteSets sprites;
    MarkedTexts markedTexts;

    ImgProcess textures; // effects and the minimap draw them by number
    ImgProcess particles;
    CImageData worldEntryScreen;

private:
    ImageSource m_source;
    CImageBox& m_images;
    TextDeal m_messages7;
    std::vector<Hook> m_hooks;
};
