#pragma once

/// Whether the staff's tools are shown. What they ask for, the server allows or refuses.
bool isStaff();
