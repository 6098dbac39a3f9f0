#pragma once
// The pictures of items: the files that hold them, and the small icons for slots and lists.

#include "Data/Images.h"

#include <string>
#include <vector>

// data\ext\item_data.dat
struct ItemImageTable {
    struct File {
        std::int32_t count; // number of pictures in the file
        std::string name;   // name of the file in data\ext
    };
    struct Substitute { // these items look like another one
        std::int32_t first, last, item;
    };
    struct Item {
        std::int32_t id, picture, icon; // `picture` and `icon` are indexes that count through all files
    };

    std::vector<File> pictureFiles;
    std::vector<File> iconFiles;
    std::vector<Substitute> substitutes;
    std::vector<Item> items; // sorted by id

    bool Load_ItemDataFile(const DataFolder& folder); // false when the client has to end

    int IconOf(std::uint32_t item) const;    // an item without an icon has the common one
    int PictureOf(std::uint32_t item) const; // an item without a picture has the common one

private:
    const Item* Find(std::uint32_t item) const;
};

// The small pictures, once they are loaded.
struct ItemPictures {
    ImgProcess icons; // for slots and lists, by the numbers from ItemImageTable
    ImgProcess types; // for items on the ground: one icon for each type of items ...
    ImgProcess drops; // ... and one for some single items

    const ImgRecord& Icon(int number) const; // the common icon when there is none of that number
};

// Reads the icons of all files, one file after the other.
ImgProcess create_item(const ImageSource& source, const ItemImageTable& table);
// Reads the large picture of one item, when the player looks at it. It is empty when it can't be read.
ImgRecord PutItemData(const ImageSource& source, const ItemImageTable& table, std::uint32_t item);
// data\ext\item_bottom.dat: one icon for each type of items, numbered by its type code.
std::optional<ImgProcess> load_itemdata(const ImageSource& source);
