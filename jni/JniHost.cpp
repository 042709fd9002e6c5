#include "jni/JniHost.h"

#include "engine/core/Log.h"
#include "engine/core/TextCodes.h"

#include <SDL.h>

using namespace engine;

namespace jni {
namespace {

constexpr char32_t kReplacement = 0xFFFD;
constexpr std::string_view kTextType = "Ljava/lang/String;";

bool isSurrogate(char32_t code) { return code >= 0xD800 && code < 0xE000; }

void append(std::string& text, char32_t code)
{
    constexpr unsigned kLead[] = {0, 0xC0, 0xE0, 0xF0};  // by the number of following bytes
    const int following = (code >= 0x80) + (code >= 0x800) + (code >= 0x10000);
    text += static_cast<char>(kLead[following] | code >> (6 * following));
    for (int i = following - 1; i >= 0; --i) text += static_cast<char>(0x80 | (code >> (6 * i) & 0x3F));
}

std::string signatureOf(const HostArguments& arguments, HostBridge::Returns returns)
{
    constexpr std::string_view kArguments[] = {kTextType, "I", "Z"};  // in the order of HostArgument
    constexpr std::string_view kResults[] = {"V", kTextType, "I"};    // in the order of Returns
    std::string signature = "(";
    for (const HostArgument& argument : arguments) signature += kArguments[argument.index()];
    return signature.append(")").append(kResults[static_cast<int>(returns)]);
}

jvalue valueOf(JNIEnv* java, const HostArgument& argument)
{
    if (const auto* text = std::get_if<std::string>(&argument)) return {.l = toJava(java, *text)};
    if (const auto* number = std::get_if<int>(&argument)) return {.i = *number};
    return {.z = std::get<bool>(argument)};
}

HostBridge::Result invoke(JNIEnv* java, jclass type, jmethodID method, HostBridge::Returns returns, const HostArguments& arguments)
{
    std::vector<jvalue> values;
    for (const HostArgument& argument : arguments) {
        values.push_back(valueOf(java, argument));
        if (clearException(java)) return {};
    }
    if (returns == HostBridge::Returns::Integer) {
        const int number = java->CallStaticIntMethodA(type, method, values.data());
        return clearException(java) ? 0 : number;
    }
    if (returns == HostBridge::Returns::Text) {
        const auto text = static_cast<jstring>(java->CallStaticObjectMethodA(type, method, values.data()));
        return clearException(java) ? std::string() : fromJava(java, text);
    }
    java->CallStaticVoidMethodA(type, method, values.data());
    clearException(java);
    return {};
}

/// Detaches one of our threads from Java when it ends.
struct Attachment {
    JavaVM* machine = nullptr;

    ~Attachment()
    {
        if (machine) machine->DetachCurrentThread();
    }
};

/// The type of the first parameter differs between a phone's header and a computer's.
template <class Pointer>
jint attach(JavaVM* machine, jint (JavaVM::*function)(Pointer, void*), JNIEnv** java)
{
    return (machine->*function)(reinterpret_cast<Pointer>(java), nullptr);
}

}  // namespace

bool clearException(JNIEnv* java)
{
    if (!java->ExceptionCheck()) return false;
    java->ExceptionDescribe();
    java->ExceptionClear();
    return true;
}

bool isMissing(JNIEnv* java)
{
    if (!java->ExceptionCheck()) return false;
    java->ExceptionClear();
    return true;
}

std::string fromJava(JNIEnv* java, jstring text)
{
    if (!text) return {};
    std::vector<jchar> units(java->GetStringLength(text));
    java->GetStringRegion(text, 0, static_cast<jsize>(units.size()), units.data());

    std::string result;
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t code = units[i];
        const bool isPair = (code & 0xFC00) == 0xD800 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
        if (isPair) code = 0x10000 + ((code & 0x3FF) << 10 | (units[++i] & 0x3FF));
        append(result, isSurrogate(code) ? kReplacement : code);
    }
    return result;
}

jstring toJava(JNIEnv* java, std::string_view text)
{
    std::u16string units;
    for (std::size_t at = 0; at < text.size();) {
        const bool isNull = text[at] == 0;
        const char32_t letter = readLetter(text, at), code = letter || isNull ? letter : kReplacement;
        if (code >= 0x10000) units += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
        units += static_cast<char16_t>(code >= 0x10000 ? 0xDC00 + (code & 0x3FF) : code);
    }
    return java->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

JNIEnv* JniHost::environment() const
{
    JNIEnv* java = nullptr;
    if (machine_->GetEnv(reinterpret_cast<void**>(&java), JNI_VERSION_1_6) == JNI_OK) return java;
    if (attach(machine_, &JavaVM::AttachCurrentThread, &java) != JNI_OK) return nullptr;
    thread_local Attachment attachment;
    attachment.machine = machine_;
    return java;
}

jclass JniHost::keepClass(std::string_view type, const char* path)
{
    JNIEnv* java = environment();
    const jclass found = java->FindClass(path);
    if (isMissing(java)) {
        log::info("the app has no class %s", path);
        return nullptr;
    }
    const auto kept = static_cast<jclass>(java->NewGlobalRef(found));
    java->DeleteLocalRef(found);
    classes_[std::string(type)] = {kept, path};
    return kept;
}

HostBridge::Result JniHost::call(std::string_view type, std::string_view method, Returns returns, const HostArguments& arguments)
{
    const auto known = classes_.find(type);
    JNIEnv* java = known == classes_.end() ? nullptr : environment();
    if (!java) return {};
    const auto& [found, path] = known->second;
    const std::string signature = signatureOf(arguments, returns);
    const jmethodID id = java->GetStaticMethodID(found, std::string(method).c_str(), signature.c_str());
    if (isMissing(java)) {
        log::writeOnce(log::Level::Info, format("the app's class %s has no static method %s%s", path, method, signature));
        return {};
    }

    // The game's thread never returns to Java, which would otherwise free the texts of this call.
    java->PushLocalFrame(static_cast<jint>(arguments.size()) + 1);
    if (clearException(java)) return {};
    Result result = invoke(java, found, id, returns, arguments);
    java->PopLocalFrame(nullptr);
    return result;
}

void JniHost::openAddress(const std::string& address)
{
    if (SDL_OpenURL(address.c_str()) != 0) log::warn("an address can't be opened: %s", SDL_GetError());
}

}  // namespace jni
