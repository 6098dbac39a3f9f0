#pragma once
// How cards look: an icon where many lie, and a panel with everything on it.

#include "Cards/CardBook.h"
#include "Interface/Slots.h"
#include "Play/GameTools.h"

namespace CardLook {

inline constexpr std::string_view Frames = "CardSystemInter", Signs = "CardSystemBtn",
                                  Lights = "CardSystemEffect";
inline constexpr Size Icon{37, 58}, Panel{138, 204};

constexpr PictureId Frame(int number) { return {Frames, 1, number}; }
constexpr PictureId Sign(int number) { return {Signs, 1, number}; }
constexpr ButtonLook Button(int normal, int hover, int pressed) {
    return {Signs, 1, {normal, hover, pressed, normal}};
}
// Only seen when it is chosen: a light over what is painted on the window.
constexpr ButtonLook Choice(int chosen) { return {Signs, 1, {-1, -1, chosen, -1}}; }
inline constexpr ButtonLook SmallButton{Signs, 1, {0, 1, 2, 3}};
inline constexpr ButtonLook Cross{"btn_game", 11, {0, 1, 2, 0}};
std::vector<ImageFileName> Files();
void LoadSigns(Ui& ui); // for who comes before these windows

inline constexpr int Words = 459, Series = 460, Stats = 458; // groups of texts
inline constexpr int Centre = 117;                           // of most windows

std::string ToText(const TextDeal& texts, const CardStat& stat);
std::string StatText(const TextDeal& texts, const CardDesign& design, int enhancement);
std::string SeriesName(const TextDeal& texts, const CardDesign& design);
std::string Title(const TextDeal& texts, const CardDesign& design);
std::string LevelText(const CardDesign& design);

SlotContent IconOf(const GameTools& game, const Card& card);
SlotContent PanelOf(const GameTools& game, const Card& card);
// The beast on it, its feet at that place.
void DrawBeast(const GameTools& game, const RenderTarget& target, Point at, int picture, int side);

} // namespace CardLook
