#pragma once

/// When something forgets the player at a restart, from first to last. Within one step the order must not matter.
enum class Reset {
    Connection,   ///< no more answers arrive
    Application,  ///< clocks and sound, before anything asks for the time again
    Heroes,       ///< the heroes on the field and in the roster, before the stats and parties where they are registered
    Managers,     ///< the managers of the features
    Stats,        ///< after everything that owns containers
    Tables,       ///< after everything that points into them
};

/// Anything that keeps data of the player, or points into a table, registers in its own source file:
///     const ResetAtRestart reset(Reset::Managers, [] { WagonController::getInstance()->dailyReset(); });
/// Listeners and timers that it stops there are started again at the next login.
class ResetAtRestart {
public:
    ResetAtRestart(Reset step, void (*forget)());

    static void run();
};
