// The battle tower's keeper. The client itself has the board, and its pictures are with those of the old interface.

#include "TestWorld/Subject.h"

Subject BattleTower() {
    return {.ground = Corner::Fair,
            .people = {{.looks = {404, 404, Art::Dweller::Monk, "战塔守者"},
                        .at = {{6, 21}},
                        .greeting = "战塔有九层，你能上到第几层？",
                        .services = {"看看战塔"}}},
            .texts = {{359, {"页"}}}};
}
