#pragma once

/// The z orders on a scene itself, from the back to the front. The interface's layers are at 10000.
namespace SceneOrder {
inline constexpr int Frame = 20000;
inline constexpr int BackButton = 25000;
inline constexpr int Curtain = 30000;
inline constexpr int Notice = 40000;
}  // namespace SceneOrder
