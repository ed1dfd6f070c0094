// Nothing stands here: this file carries the headers that are precompiled for all tests.
