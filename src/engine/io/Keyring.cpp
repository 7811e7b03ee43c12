#include "engine/io/Keyring.h"

#include "engine/base/Log.h"

#include <dlfcn.h>

namespace {

// The types of libsecret that are used here, laid out as the library has them. The library is loaded at run time,
// since the client must also start without it.

struct Schema {
    const char* name;
    int flags;
    struct {
        const char* name;
        int type; // 0 means that the attribute is a text
    } attributes[32];
    int reserved;
    void* reservedToo[7];
};

const Schema kSchema{"vexo.games", 0, {{"name", 0}}, 0, {}};

class LibSecret : public Keyring {
public:
    explicit LibSecret(void* library)
        : lookup_(reinterpret_cast<Lookup*>(dlsym(library, "secret_password_lookup_sync"))),
          store_(reinterpret_cast<Store*>(dlsym(library, "secret_password_store_sync"))),
          free_(reinterpret_cast<Free*>(dlsym(library, "secret_password_free")))
    {
    }
    bool complete() const { return lookup_ && store_ && free_; }

    std::string find(const std::string& name) override
    {
        char* found = lookup_(&kSchema, nullptr, nullptr, "name", name.c_str(), nullptr);
        std::string secret = found ? found : "";
        free_(found); // also overwrites the secret in memory
        return secret;
    }

    void keep(const std::string& name, const std::string& secret) override
    {
        const std::string label = "Games: " + name;
        if (!store_(&kSchema, "default", label.c_str(), secret.c_str(), nullptr, nullptr, "name", name.c_str(),
                    nullptr))
            logLine("the keyring has not kept %s", name.c_str());
    }

private:
    using Lookup = char*(const Schema*, void* cancellable, void** error, ...);
    using Store = int(const Schema*, const char* collection, const char* label, const char* password, void* cancellable,
                      void** error, ...);
    using Free = void(char*);

    Lookup* lookup_;
    Store* store_;
    Free* free_;
};

} // namespace

std::shared_ptr<Keyring> Keyring::system()
{
    static const std::shared_ptr<LibSecret> keyring = [] {
        void* library = dlopen("libsecret-1.so.0", RTLD_NOW | RTLD_LOCAL);
        auto found = library ? std::make_shared<LibSecret>(library) : nullptr;
        return found && found->complete() ? found : nullptr;
    }();
    return keyring;
}
