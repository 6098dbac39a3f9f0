#pragma once
// The four buttons at a window's lower edge that sort its items.

#include "Interface/Window.h"

class ItemSortPanel : public window {
public:
    using Choose = std::function<void(unsigned category)>;

    struct Data {
        int id;
        Point at;
        int firstKey; // number of the first button in the table
    };
    ItemSortPanel(Ui& ui, const Data& data, Choose choose);
};
