#pragma once
// What items look like: which files hold their pictures, and the small icons of slots and lists.

#include "Data/Images.h"

#include <string>
#include <vector>

// data\ext\item_data.dat
struct ItemImageTable {
    struct File {
        std::int32_t count; // of its pictures
        std::string name;   // in data\ext
    };
    struct Substitute { // items from the first to the last look like another one
        std::int32_t first, last, item;
    };
    struct Item {
        std::int32_t id, picture, icon; // places among the pictures and the icons of all files
    };

    std::vector<File> pictureFiles;
    std::vector<File> iconFiles;
    std::vector<Substitute> substitutes;
    std::vector<Item> items; // by id

    bool Load_ItemDataFile(const DataFolder& folder); // false when it ended the client

    int IconOf(std::uint32_t item) const;    // a common one when it has none of its own
    int PictureOf(std::uint32_t item) const; // the same

private:
    const Item* Find(std::uint32_t item) const;
};

// The small ones, once they are loaded.
struct ItemPictures {
    ImgProcess icons; // of slots and lists, by the number that ItemImageTable gives
    ImgProcess types; // on the ground: icons for all items of a type, ...
    ImgProcess drops; // ... and for some in particular

    const ImgRecord& Icon(int number) const; // the common one in place of one that isn't there
};

// The icons of all files, one after the other.
ImgProcess create_item(const ImageSource& source, const ItemImageTable& table);
// The large picture of one item, read when somebody looks at it; an empty one when it can't be read.
ImgRecord PutItemData(const ImageSource& source, const ItemImageTable& table, std::uint32_t item);
// data\ext\item_bottom.dat: icons that stand for a whole type of items; the number of each is its type code.
std::optional<ImgProcess> load_itemdata(const ImageSource& source);
