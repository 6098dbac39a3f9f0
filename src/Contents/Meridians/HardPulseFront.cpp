/*
 * Builds two small dialogs around the drilling of a point. In the first, Yes closes the dialog and
 * calls Meridians::Drill, which sends the request, while No just closes it. The second picks its
 * background as it opens, from the reason number it is given.
 */
#include "Meridians/HardPulseFront.h"

#include "Meridians/Meridians.h"

namespace {

constexpr std::string_view Reasons = "HardPulseFrontError";
constexpr Point Middle{0, -70};

} // namespace

HardPulseFront::HardPulseFront(Ui& ui, Meridians& meridians)
    : window{ui,
             {.id = Id,
              .images = {{"HardPulseFront", "data\\inter\\HardPulseFront.dat"}},
              .background = {"HardPulseFront"},
              .at = {Middle, 1, 1}}} {
    Buttons({{"Yes",
              BottomMiddle(-32, -14),
              YesButton,
              [this, &meridians] {
                  Hide();
                  meridians.Drill();
              },
              {.key = Key::Enter}},
             {"No", BottomMiddle(32, -14), NoButton, [this] { Hide(); }, {.key = Key::Escape}}});
}

HardPulseFrontError::HardPulseFrontError(Ui& ui)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Reasons}, "data\\inter\\HardPulseFrontError.dat"}},
              .background = {Reasons},
              .at = {Middle, 1, 1}}} {
    Buttons({{"Ok", BottomMiddle(0, -14), YesButton, [this] { Hide(); }, {.key = Key::Enter}},
             {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
}

// Pictures in the set count from 0, so reason 1 shows picture 0 and reason 3 shows picture 2.
void HardPulseFrontError::OnOpen(int why) { SetBackground({Reasons, 0, why - 1}); }
