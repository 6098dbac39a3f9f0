#pragma once
// How cards are drawn: as icons in lists, and as panels with all details.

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
// The window's background already has the button; only the chosen one gets a light.
constexpr ButtonLook Choice(int chosen) { return {Signs, 1, {-1, -1, chosen, -1}}; }
inline constexpr ButtonLook SmallButton{Signs, 1, {0, 1, 2, 3}};
inline constexpr ButtonLook Cross{"btn_game", 11, {0, 1, 2, 0}};
std::vector<ImageFileName> Files();
void LoadSigns(Ui& ui); // for windows that open before those of the cards

inline constexpr int Words = 459, Series = 460, Stats = 458; // groups of texts
inline constexpr int Centre = 117;                           // centre of most windows

std::string ToText(const TextDeal& texts, const CardStat& stat);
std::string StatText(const TextDeal& texts, const CardDesign& design, int enhancement);
std::string SeriesName(const TextDeal& texts, const CardDesign& design);
std::string Title(const TextDeal& texts, const CardDesign& design);
std::string LevelText(const CardDesign& design);

SlotContent IconOf(const GameTools& game, const Card& card);
SlotContent PanelOf(const GameTools& game, const Card& card);
// Draws the beast. `at` is the position of its feet.
void DrawBeast(const GameTools& game, const RenderTarget& target, Point at, int picture, int side);

} // namespace CardLook
