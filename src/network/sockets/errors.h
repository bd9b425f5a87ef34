#pragma once
#include <stdexcept>

namespace network {

// A transfer failed.
struct io_error : std::runtime_error {
  using runtime_error::runtime_error;
};

// There is no connection, or it cannot be made.
struct conn_error : io_error {
  using io_error::io_error;
};

// The server refused the login that opens a connection.
struct handshake_error : conn_error {
  using conn_error::conn_error;
};

} // namespace network
