#pragma once

/// Whether the staff's tools are shown. The server still checks each of their requests.
bool isStaff();
