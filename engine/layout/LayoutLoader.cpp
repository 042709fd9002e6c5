#include "engine/layout/LayoutLoader.h"

#include "engine/core/Log.h"
#include "engine/graphics/Pictures.h"
#include "engine/layout/Kinds.h"
#include "engine/storage/Files.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"

#include <map>

namespace engine {

namespace {

using namespace layout;

constexpr int kDeepestNesting = 8;  // a file may include itself
constexpr int kDeepestTree = 64;
constexpr int kMostTables = 20000;  // also limits small files with shared branches
constexpr int kMostNodes = 20000;

struct File {
    std::uint64_t stamp = 0;
    std::shared_ptr<const std::vector<std::uint8_t>> bytes;  // null if the file was refused
};

std::map<std::string, File, std::less<>>& files()
{
    static auto* files = new std::map<std::string, File, std::less<>>;
    return *files;
}

const LayoutData* verified(const std::vector<std::uint8_t>& bytes)
{
    flatbuffers::Verifier verifier(bytes.data(), bytes.size(), kDeepestTree * 2, kMostTables);
    if (bytes.size() < 8 || !LayoutDataBufferHasIdentifier(bytes.data()) || !VerifyLayoutDataBuffer(verifier)) return nullptr;
    const LayoutData* layout = GetLayoutData(bytes.data());
    return layout->root() ? layout : nullptr;
}

/// The state of one call of load(). A file may include itself, even several times.
class Building {
public:
    Node* load(std::string_view path)
    {
        if (!path.ends_with(".csb")) return nullptr;
        const auto bytes = read(path);
        return bytes ? build(*GetLayoutData(bytes->data())) : nullptr;
    }

    Node* build(const LayoutData& layout)
    {
        if (layout.sheets())
            for (const auto* sheet : *layout.sheets()) Pictures::addSheet(text(sheet));
        return build(*layout.root());
    }

private:
    /// The verified content of a file, cached until the name refers to a different file.
    static std::shared_ptr<const std::vector<std::uint8_t>> read(std::string_view path)
    {
        const std::uint64_t stamp = Files::stamp(path);
        const auto known = files().find(path);
        if (known != files().end() && known->second.stamp == stamp) return known->second.bytes;

        auto bytes = std::make_shared<const std::vector<std::uint8_t>>(Files::readBytes(path));
        if (!verified(*bytes)) {
            log::warn(stamp == 0 ? "layout %s is missing" : "layout %s is damaged", path);
            bytes = nullptr;
        }
        files()[std::string(path)] = {stamp, bytes};
        return bytes;
    }

    Node* build(const NodeData& data, Size room = {})
    {
        if (++nodes_ > kMostNodes) return nullptr;
        Node* node = make(data);
        if (!node) return nullptr;
        apply(data, *node, room);
        if (data.children())
            for (const NodeData* below : *data.children())
                if (Node* child = build(*below, node->inner()->getContentSize()); child && fits(node, child)) node->addChild(child);
        return node;
    }

    Node* make(const NodeData& data)
    {
        const std::string_view custom = text(data.custom());
        const std::string_view kind = custom.empty() ? text(data.kind()) : custom;
        if (kind != "File") {
            const Reader reader = findKind(kind.empty() ? "Node" : kind);
            if (!reader) log::once("a layout has a node of the unknown kind %s", kind);
            return reader(data);
        }
        ++nesting_;
        Node* node = nesting_ > kDeepestNesting ? nullptr : load(text(data.file()));
        --nesting_;
        return node ? node : Node::create();
    }

    // Lists only accept widgets as items, and page views only layouts as pages.
    static bool fits(Node* parent, Node* child)
    {
        if (dynamic_cast<ListView*>(parent)) return dynamic_cast<Widget*>(child) != nullptr;
        if (dynamic_cast<PageView*>(parent)) return dynamic_cast<Layout*>(child) != nullptr;
        return true;
    }

    int nesting_ = 0;
    int nodes_ = 0;
};

}  // namespace

Node* LayoutLoader::load(std::string_view path) { return Building().load(path); }

Node* LayoutLoader::build(std::span<const unsigned char> bytes)
{
    const std::vector<std::uint8_t> aligned(bytes.begin(), bytes.end());
    if (const LayoutData* layout = verified(aligned)) return Building().build(*layout);
    log::warn("a layout in memory is damaged");
    return nullptr;
}

void LayoutLoader::forgetFiles() { files().clear(); }

}  // namespace engine
