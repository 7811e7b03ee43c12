#include "engine/io/Hash.h"

#include <glib.h>

std::string sha256(const std::string& content)
{
    char* digits =
        g_compute_checksum_for_data(G_CHECKSUM_SHA256, reinterpret_cast<const guchar*>(content.data()), content.size());
    std::string hash = digits;
    g_free(digits);
    return hash;
}
