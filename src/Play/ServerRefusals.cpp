/*
 * Turns the server's result number into success or a refusal. A known negative result picks a row
 * of the table, which gives the log line and the window mode to show.
 */
#include "Play/ServerRefusals.h"

namespace {

// A row's place is its meaning: inserting or reordering rows shifts the results after it.
struct Refused {
    const char* log;
    int window, mode;
};
using namespace WindowId;
// The results are -1, -2 and so on.
constexpr Refused Reasons[] = {
    {"RECV::ERROR_CASH_SHOP_SERVER_CONNECT_FAIL", CashShopFront, 7},
    {"RECV::ERROR_CASH_SHOP_NOT_USE_ZONE", CashShopFront, 8},
    {"RECV::ERROR_CASH_SHOP_REMAIN_COUNT_FAIL", CashShopFront, 10},
    {"RECV::ERROR_CASH_SHOP_SOLD_OUT_FAIL", CashShopFront, 11},
    {"RECV::ERROR_CASH_SHOP_NO_POINT", CashShopFront, 12},
    {"RECV::ERROR_CASH_SHOP_NO_BUY_ITEM", CashShopFront, 13},
    {"RECV::ERROR_CASH_SHOP_FULL_BUY_ITEM", CashShopFront, 17},
    {"RECV::ERROR_HARD_PULSE_BLACK_BLOOD_BALL_POINT", HardPulseFrontError, 1},
    {"RECV::ERROR_HARD_PULSE_BLACK_BLOOD_BALL_GOLD", HardPulseFrontError, 2},
    {"RECV::ERROR_HARD_PULSE_MERIDIAN_POINT_BASIC_CONDITION", HardPulseFrontError, 3},
    {"RECV::ERROR_HARD_PULSE_MERIDIAN_POINT_ITEM", HardPulseFrontError, 4},
};

} // namespace

bool CashShopResultCheck(Ui& ui, int result) {
    constexpr int done = 1;
    // Only 1 is success; 0, 2 or -12 fail silently. The signed size matters, as negating an
    // unsigned one would wrap.
    if (result >= 0 || result < -std::ssize(Reasons)) return result == done;
    // Result -1 is row 0, and -8 is row 7, the first for HardPulseFrontError.
    const auto& [log, window, mode] = Reasons[-1 - result];
    ui.log.Write(log);
    ui.windows.ShowWindow(0, window);
    ui.windows.ShowWindow(mode, window);
    return false;
}
