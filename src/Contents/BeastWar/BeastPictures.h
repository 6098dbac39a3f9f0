/*
 * Names the pictures that the screens of the beasts' war draw, so that other code needs no bare
 * picture numbers. An id joins the name of a set with a number inside that set, and Files ties the
 * same name to an image file, so a set used in an id has to be listed there too.
 */
#pragma once
// The pictures of the beasts' war, by name.

#include "BeastWar/Beasts.h"
#include "Interface/Window.h"

namespace BeastPictures {

constexpr std::string_view Screen = "BeastWar", Plan = "BeastPlan", Blows = "BeastBlows",
                           Figures = "BeastFigures", Banner = "BeastBanner";
inline const std::vector<ImageFileName> Files{
    {std::string{Screen}, "data\\Event\\event_sinsu_in.dat", ImageFile::List},
    {std::string{Plan}, "data\\Event\\event_sinsu_inadd.dat", ImageFile::List},
    {std::string{Blows}, "data\\event\\event_sinsu_eff.dat", ImageFile::List},
    {std::string{Figures}, "data\\event\\event_sinsu_in1.dat", ImageFile::List},
    {std::string{Banner}, "data\\event\\event_sinsu_in2.dat", ImageFile::List},
};
// The animations of each breed.
constexpr std::array<std::string_view, Breeds> Beasts{
    "data\\event\\event_sinsu_c.dat", "data\\event\\event_sinsu_b.dat", "data\\event\\event_sinsu_h.dat",
    "data\\event\\event_sinsu_j.dat"};

constexpr PictureId OfScreen(int number) { return {Screen, 0, number}; }
constexpr PictureId OfPlan(int number) { return {Plan, 0, number}; }
// Normal, under the pointer, pressed.
constexpr ButtonLook Button(std::string_view set, int first) {
    // The fourth state shows the normal picture again, so a button takes up three numbers: first =
    // 18 gives 18, 19, 20 and again 18.
    return {set, 0, {first, first + 1, first + 2, first}};
}

constexpr PictureId AboutBoard = OfScreen(0), AboutFrame = OfScreen(1), TournamentBoard = OfScreen(2),
                    DuelBoard = OfScreen(3), Arena = OfScreen(4), Ranking = OfScreen(5),
                    Chosen = OfScreen(6); // frame around the chosen beast
// Beast 1 has picture 10 and beast 8 has picture 17. Cross begins at 18, so a larger number would
// show a button instead of a face.
constexpr PictureId Portrait(int beast) { return OfScreen(9 + beast); }
constexpr ButtonLook Cross = Button(Screen, 18), LeaveArena = Button(Screen, 21), Ok = Button(Screen, 24),
                     Cancel = Button(Screen, 27);
// Each move takes three pictures, so move 2 begins at 30 + 6 = 36.
constexpr ButtonLook Move(int move) { return Button(Screen, 30 + 3 * move); }

constexpr PictureId PlanBoard = OfPlan(0), StakeMark = OfPlan(1);
constexpr ButtonLook Raise = Button(Plan, 2), Lower = Button(Plan, 5);

constexpr int BlowPictures = 8;
constexpr PictureId Blow(int number) { return {Blows, 0, number}; }
constexpr PictureId Figure(int digit) { return {Figures, 0, digit}; }
constexpr PictureId LeftBanner{Banner, 0, 0}, RightBanner{Banner, 0, 1};

} // namespace BeastPictures
