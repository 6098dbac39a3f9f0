/*
 * Converts between pixel buffers and JPEG data in memory, one line at a time, with a line of RGB
 * bytes in between. The libjpeg calls that process the data run inside Errors::Try, which turns an
 * error of the library into false. Objects with destructors are therefore created before Try and
 * only referred to by the work inside.
 */
#include "Graphic/Jpeg.h"

#include "Data/PixelFormat.h"

#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <jpeglib.h>

namespace {

// After an error libjpeg jumps back to the setjmp call. So the code in between must not own anything that
// needs a destructor.
struct Errors : jpeg_error_mgr {
    std::jmp_buf begin;

    Errors() {
        // This fills in all handlers, so our own must be set afterwards. The standard error_exit
        // would end the program.
        jpeg_std_error(this);
        error_exit = [](j_common_ptr jpeg) { std::longjmp(static_cast<Errors*>(jpeg->err)->begin, 1); };
        output_message = [](j_common_ptr) {};
    }
    template <typename Work>
    bool Try(Work work) {
        // setjmp returns 0 when called directly, and 1 when error_exit has jumped back here.
        if (setjmp(begin) != 0) return false;
        work();
        return true;
    }
};

struct Compressor : jpeg_compress_struct {
    Errors errors;
    unsigned char* data = nullptr;
    unsigned long size = 0;

    Compressor() {
        // libjpeg reports errors through `err` even while it creates the object, so this must be
        // set first.
        err = &errors;
        jpeg_create_compress(this);
    }
    ~Compressor() {
        jpeg_destroy_compress(this);
        // jpeg_mem_dest gets this memory with malloc and leaves it to its caller to free.
        std::free(data);
    }
};

struct Decompressor : jpeg_decompress_struct {
    Errors errors;

    Decompressor() {
        err = &errors;
        jpeg_create_decompress(this);
    }
    ~Decompressor() { jpeg_destroy_decompress(this); }
};

// Checked before the line buffer is allocated, so a file's header can't demand an arbitrarily
// large one.
constexpr JDIMENSION MaxSide = 8192;

// Writes through a plain pointer, so `rgb` must already hold three bytes for each pixel of the
// row. The missing low bits become zero: white on a 16-bit screen, 0xFFFF, gives 248, 252, 248.
void ToRgb(const PixelBuffer& picture, int y, std::vector<JSAMPLE>& rgb) {
    auto convert = [&](auto pixels, auto red, auto green, auto blue) {
        auto* to = rgb.data();
        for (auto p : pixels) {
            *to++ = static_cast<JSAMPLE>(red(p));
            *to++ = static_cast<JSAMPLE>(green(p));
            *to++ = static_cast<JSAMPLE>(blue(p));
        }
    };
    switch (picture.depth()) {
    case PixelDepth::Rgb555:
        return convert(
            picture.row<std::uint16_t>(y), [](auto p) { return p >> 7 & 0xF8; },
            [](auto p) { return p >> 2 & 0xF8; }, [](auto p) { return (p & 0x1F) << 3; });
    case PixelDepth::Rgb565:
        return convert(
            picture.row<std::uint16_t>(y), [](auto p) { return p >> 8 & 0xF8; },
            [](auto p) { return p >> 3 & 0xFC; }, [](auto p) { return (p & 0x1F) << 3; });
    case PixelDepth::Rgb888:
        return convert(
            picture.row<std::uint32_t>(y), [](auto p) { return p >> 16; }, [](auto p) { return p >> 8; },
            [](auto p) { return p; });
    }
}

void FromRgb(const std::vector<JSAMPLE>& rgb, PixelBuffer& picture, int y, int width) {
    for (int x = 0; x < width; ++x) {
        const JSAMPLE* p = rgb.data() + 3 * x;
        // Goes through 5, 6 and 5 bits at every depth, so a 32-bit picture gets no finer colours.
        // For example, 200, 100, 50 becomes 25, 25, 6, which is 0xCB26.
        const auto colour = ToScreen(static_cast<std::uint16_t>(p[0] >> 3 << 11 | p[1] >> 2 << 5 | p[2] >> 3),
                                     picture.depth());
        if (picture.depth() == PixelDepth::Rgb888)
            picture.row<std::uint32_t>(y)[x] = colour;
        else
            picture.row<std::uint16_t>(y)[x] = static_cast<std::uint16_t>(colour);
    }
}

} // namespace

std::optional<Bytes> WriteJpeg(const PixelBuffer& picture) {
    const Size size = picture.size();
    std::vector<JSAMPLE> rgb(static_cast<std::size_t>(size.width) * 3);
    Compressor jpeg;
    const bool written = jpeg.errors.Try([&] {
        jpeg_mem_dest(&jpeg, &jpeg.data, &jpeg.size);
        jpeg.image_width = static_cast<JDIMENSION>(size.width);
        jpeg.image_height = static_cast<JDIMENSION>(size.height);
        jpeg.input_components = 3;
        jpeg.in_color_space = JCS_RGB;
        // Needs the colour space from above, and would overwrite the method and the quality if it
        // came after them.
        jpeg_set_defaults(&jpeg);
        jpeg.dct_method = JDCT_IFAST;
        jpeg_set_quality(&jpeg, 97, TRUE);
        jpeg_start_compress(&jpeg, TRUE);
        // This pointer stays valid for all lines, because ToRgb doesn't resize the vector.
        JSAMPROW row = rgb.data();
        for (int y = 0; y < size.height; ++y) {
            ToRgb(picture, y, rgb);
            jpeg_write_scanlines(&jpeg, &row, 1);
        }
        // Writes out the rest and stores the final address and size, so `data` and `size` are read
        // only after this has succeeded.
        jpeg_finish_compress(&jpeg);
    });
    if (!written) return {};
    auto* bytes = reinterpret_cast<const std::byte*>(jpeg.data);
    return Bytes(bytes, bytes + jpeg.size);
}

bool ReadJpegImage(std::span<const std::byte> data, PixelBuffer& picture) {
    if (data.empty()) return false;
    Decompressor jpeg;
    // Reading takes two steps: the line buffer needs the width from the header, and as it has a
    // destructor it can't be created inside Try.
    const bool begun = jpeg.errors.Try([&] {
        jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(data.data()), data.size());
        jpeg_read_header(&jpeg, TRUE);
    });
    if (!begun) return false;
    const JDIMENSION width = jpeg.image_width, height = jpeg.image_height;
    const Size room = picture.size();
    // Refused before anything is written, so `picture` is unchanged.
    if (width > MaxSide || height > MaxSide || static_cast<int>(width) > room.width ||
        static_cast<int>(height) > room.height)
        return false;

    std::vector<JSAMPLE> line(std::size_t{width} * MAX_COMPONENTS); // libjpeg writes all channels of a file
    return jpeg.errors.Try([&] {
        jpeg_start_decompress(&jpeg);
        JSAMPROW row = line.data();
        for (int y = 0; y < static_cast<int>(height); ++y) {
            jpeg_read_scanlines(&jpeg, &row, 1);
            // Lines with another number of channels, such as grey or CMYK, are decoded but not
            // shown, and the result is still true. After an error further down, the lines already
            // written stay.
            if (jpeg.output_components == 3) FromRgb(line, picture, y, static_cast<int>(width));
        }
        jpeg_finish_decompress(&jpeg);
    });
}
