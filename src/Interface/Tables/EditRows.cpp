#include "Interface/EditControlTable.h"
#include "Interface/Ui.h"

namespace {

constexpr int None = -1;

// What can be typed.
constexpr EditKind Line{};
constexpr EditKind Lines{.lines = true};
constexpr EditKind NumberLines{.lines = true, .digits = true};
constexpr EditKind Password{.password = true};
constexpr EditKind Number(std::uint64_t times = 0) { return {.digits = true, .times = times}; }
constexpr EditKind Coins(std::uint64_t times = 0) { return {.digits = true, .money = true, .times = times}; }

// What Enter does, unless a feature sets something else.
void ToNextBox(Ui& ui, EditBox& box) { ui.edits.focus_edit(box.data.leadsTo.tab); }
void ToNextBoxIfFilled(Ui& ui, EditBox& box) {
    if (!box.empty()) ToNextBox(ui, box);
}
void SelectAll(Ui&, EditBox& box) { box.SelectAll(); }
void Clear(Ui&, EditBox& box) { box.SetText(""); }
void ClampToMoney(Ui& ui, EditBox& box) {
    if (!box.empty() && box.ClampNumber(ui.ask.money())) box.SelectAll();
}
template <int Button>
void Press(Ui& ui, EditBox&) {
    ui.edits.PressUntilReleased(Button);
}

// clang-format off
constexpr EditData Rows[] = {
//  slot     place       size    bytes  what           Shift+Tab, Tab  Enter  at first
    {  0, {378, 285}, {120,  14},  12, Line,          {1, 1},   ToNextBox},         // login screen, account name
    {  1, {378, 310}, {120,  14},  12, Password,      {0, 0}},                      // login screen, password
    {  2, {389, 420}, { 76,  14},  12, Line},                                       // make-character screen, new name
    {  3, {206, 564}, {390,  14}, 100, Line},                                       // in-game chat input
    {  4, {401, 407}, { 60,  14},   4, Number(),      {},       Press<316>},        // ShopFrontWin
    {  5, {130, 230}, { 50,  14},   9, Number(1),     {},       ClampToMoney},      // ItemTrade money
    {  6, {385, 380}, { 76,  14},  12, Line},                                       // GuildMakeUI, GuildFrontWin
    {  7, {131, 384}, { 28,  14},   3, Number(),      {},       Clear},             // ChannelChatting
    {  8, {376, 347}, {114,  14},  19, Line,          {9, 9},   ToNextBoxIfFilled}, // ChannelChatting, MakeChannelChattingRoom
    {  9, {376, 385}, { 28,  14},   4, Number(),      {8, 8},   Press<308>},        // ChannelChatting, MakeChannelChattingRoom
    { 10, {  0,   0}, { 30,  14},   4, Number()},                                   // price and count of Shop and the private market
    { 11, {474, 179}, { 30,  14},   3, Number(),      {12, 12}, SelectAll, "0"},    // box-select event window
    { 12, {474, 228}, { 30,  14},   3, Number(),      {13, 13}, SelectAll, "0"},    // box-select event window
    { 13, {474, 277}, { 30,  14},   3, Number(),      {14, 14}, SelectAll, "0"},    // box-select event window
    { 14, {474, 326}, { 30,  14},   3, Number(),      {11, 11}, SelectAll, "0"},    // box-select event window
    { 16, { 38,  76}, { 80,  14},  12, Line,          {17, 17}},                    // letter window, recipient
    { 17, { 38, 120}, {180, 140},  98, Lines,         {16, 16}},                    // letter window, text
    { 20, {401, 383}, {120,  14},  10, Number(1),     {},       Press<316>},        // ShopFrontWin
    { 21, {335, 380}, {120,  32},  40, Lines},                                      // ShopFrontWin
    { 24, { 18, 120}, {170, 174}, 237, Lines},                                      // union vote panel
    { 26, { 25, 154}, { 25,  14},   2, Lines,         {27, 27}},                    // union event panel
    { 27, { 67, 154}, { 25,  14},   2, Lines,         {28, 28}},                    // union event panel
    { 28, {126, 154}, { 25,  14},   2, Lines,         {29, 29}},                    // union event panel
    { 29, {168, 154}, { 25,  14},   2, Lines,         {30, 30}},                    // union event panel
    { 30, { 25, 206}, { 25,  14},   2, Lines,         {31, 31}},                    // union event panel
    { 31, { 67, 206}, { 25,  14},   2, Lines,         {32, 32}},                    // union event panel
    { 32, {126, 206}, { 25,  14},   2, Lines,         {26, 26}},                    // union event panel
    { 35, {144, 262}, { 25,  14},   3, Lines,         {36, 36}},                    // union event panel
    { 36, {144, 287}, { 25,  14},   3, Lines,         {37, 37}},                    // union event panel
    { 37, {144, 312}, { 25,  14},   3, Lines,         {35, 35}},                    // union event panel
    { 54, { 18, 120}, {170, 174}, 237, Lines},                                      // union-house notice panel
    { 56, { 22, 281}, { 79,  18}, 237, NumberLines},                                // union-house auction panel
    { 58, {400, 380}, { 79,  18}, 237, Lines},                                      // GeneralMessageBox
    { 59, { 50, 388}, { 80,  14},  13, Line,          {60, 60}, ToNextBoxIfFilled}, // hunter club, club name
    { 60, { 50, 423}, { 80,  14},  13, Line,          {59, 59}},                    // hunter club, invited user
    { 61, { 80, 390}, { 80,  14},  20, Line,          {61, 61}},                    // GuildApply
    { 62, { 25, 420}, { 80,  14},  12, Line,          {63, 63}},                    // GuildRecruit
    { 63, {105, 113}, {130,  80},  80, Lines,         {62, 62}},                    // GuildRecruit
    { 66, {347, 383}, {109,  21},   8, Password,      {66, 66}},                    // StoragePassword
    { 67, { 92, 106}, {145,  13},  12, Line,          {None, 68}},                  // post box (Mail), recipient
    { 68, { 92, 129}, {145,  13},  24, Line,          {67, 69}},                    // post box, title
    { 69, { 20, 153}, {220, 160}, 240, Lines,         {68, 70}},                    // post box, message
    { 70, { 98, 384}, {145,  13},   9, Number(1),     {69, None}, ClampToMoney},    // post box, money amount
    { 71, { 20, 176}, {220,  70}, 240, Lines},                                      // post box, message view
    { 72, { 99,  15}, {168,  21},  20, Line},                                       // CashShop
    { 73, {604,  80}, { 28,  16},   3, Number()},                                   // CashShop, all rows of the cart
    { 82, {474,  87}, { 28,  16},   3, Number()},                                   // CashShopFront
    { 96, { 52, 284}, {238,  86}, 121, Lines},                                      // GuildMainInfomationUI
    { 97, {100, 100}, {140,  20}, 260, Line},                                       // GuildMarkRegistUI
    { 99, {  0,   0}, { 40,  20},   2, Number()},                                   // CharmsEffectManagementUI
    {100, {  0,   0}, { 40,  20},   2, Number()},                                   // CharmsEffectManagementUI
    {101, {100, 100}, {125,  20},  16, Coins(100)},                                 // UxBuyMCStore
    {103, {205,  53}, {130,  20},  14, Line},                                       // New_Store_Window
    {104, { 74, 222}, { 38,  20},   3, Number(),      {},       nullptr, "0"},      // New_Store_Window
    {105, {450, 222}, { 38,  20},   3, Number(),      {},       nullptr, "0"},      // New_Store_Window
    {106, { 74, 391}, { 38,  20},   3, Number(),      {},       nullptr, "0"},      // New_Store_Window
    {107, {450, 391}, { 38,  20},   3, Number(),      {},       nullptr, "0"},      // New_Store_Window
    {108, {230, 148}, { 31,  18},   2, Number(),      {},       nullptr, "0"},      // CharmsEffectManagementUI, New_Store_Window
};
// clang-format on

} // namespace

std::span<const EditData> EditRows() { return Rows; }
