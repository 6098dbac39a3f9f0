#pragma once
// The four keys by which a window's things can be sorted, beside its lower edge.

#include "Interface/Window.h"

class ItemSortPanel : public window {
public:
    using Choose = std::function<void(unsigned category)>;

    struct Data {
        int id;
        Point at;
        int firstKey; // of the table of buttons
    };
    ItemSortPanel(Ui& ui, const Data& data, Choose choose);
};
