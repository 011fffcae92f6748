#pragma once

namespace host::http {

// The place of the answer that is being handled among all that have come. While a blocking post waits, others come that
// are handled only after it, though they are older.
long long answerOrder();

}  // namespace host::http
