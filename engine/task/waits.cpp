#include "engine/task/waits.h"

task::Queues task::queues;
