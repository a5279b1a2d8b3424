# Sourced by the commands in bench/.

set -euo pipefail
source "$(dirname "${BASH_SOURCE[0]}")/../../scripts/setup.sh"

# run_bench NAME [ARGUMENT...]: sets everything up, then becomes the program bench_NAME.
run_bench() {
    local program=bench_$1
    shift
    install_missing_packages
    build_targets "$program"
    export QT_QPA_PLATFORM=${QT_QPA_PLATFORM:-offscreen} QT_QUICK_BACKEND=software
    exec "$build/bench/$program" "$@"
}
