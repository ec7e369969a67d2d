// The module is registered here.
