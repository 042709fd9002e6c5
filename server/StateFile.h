#pragma once

#include "server/Json.h"

namespace server {

/// Where the server's state lasts. Without a name nothing is kept.
class StateFile {
public:
    explicit StateFile(std::string name) : name_(std::move(name)) {}

    Json load();                   ///< a damaged file is set aside under another name, never written over
    bool save(const Json& state);  ///< all or nothing, also over a power cut; the disk is left alone when nothing has changed

private:
    std::string name_;
    std::string saved_;
};

}  // namespace server
