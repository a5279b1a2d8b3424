# Sourced by ./play, ./test, offer-update and the benchmarks: installs what is missing and builds what has changed.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd -P)
build=$root/build
update_keys=${VELKORA_UPDATE_KEYS:-${XDG_CONFIG_HOME:-$HOME/.config}/velkora-update-keys}

fail() {
    echo "$*" >&2
    exit 1
}

[ -z "${SUDO_USER:-}" ] || [ -O "$root" ] || fail "Start this without sudo. It asks for it where it needs it."

# install_missing_packages [LIST...]: those of packages.txt and of any further lists.
install_missing_packages() {
    if ! command -v dpkg-query >/dev/null; then
        [ -d "$build" ] || echo "This is not Debian: install the likes of scripts/packages.txt yourself." >&2
        return
    fi

    local wanted installed missing svg as_root=()
    wanted=$(grep -hv -e '^#' -e '^$' "$root/scripts/packages.txt" "$@" | sort)
    installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null |
        sed -n 's/^installed //p' | sort -u) || true
    missing=$(comm -23 <(echo "$wanted") <(echo "$installed") | xargs)
    # Debian 13 has Qt's plugin for SVG pictures in a package of its own, which 12 doesn't know.
    svg=$(compgen -G '/usr/lib/*/qt6/plugins/imageformats/libqsvg.so' >/dev/null || echo qt6-svg-plugins)
    [ -n "$missing$svg" ] || return 0

    echo "Velkora needs these packages: ${missing:-$svg}"
    if [ "$(id -u)" != 0 ]; then
        { command -v sudo && sudo true; } >/dev/null ||
            fail "You can't use sudo here. As root: apt-get install ${missing:-$svg}"
        as_root=(sudo)
    fi
    local apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive LC_ALL=C apt-get -o DPkg::Lock::Timeout=120)
    "${apt[@]}" update -qq || echo "The package lists could not be renewed; trying with the old ones." >&2
    [ -z "$(apt-cache show $svg 2>/dev/null)" ] || missing+=" $svg"
    "${apt[@]}" install --no-install-recommends --assume-no $missing 2>/dev/null |
        grep -E 'newly installed|^Need to get|^After this' || true
    echo "Installing..."
    "${apt[@]}" install --no-install-recommends -y -qq $missing >/dev/null || fail "The packages could not be installed."
}

# build_targets TARGET...: silent when there is nothing to do.
build_targets() {
    flock -w 1 9 || { echo "Waiting for another build in this folder..." && flock 9; } || true # NFS may not lock it
    [[ $root != *\'* ]] ||
        echo "Each start builds for some seconds, as there is an apostrophe in $root. Better move the folder." >&2
    # A build serves only the folder, and the release of the system, that it was made for.
    local release made_for made_on
    release=$(grep -s ^VERSION_ID= /etc/os-release) || true
    if [ -f "$build/CMakeCache.txt" ]; then
        made_for=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$build/CMakeCache.txt")
        made_on=$(cat "$build/release" 2>/dev/null || echo "$release")
        [ "$made_for" -ef "$root" ] && [ "$made_on" = "$release" ] || rm -rf "$build"
    fi
    if [ ! -f "$build/build.ninja" ]; then
        echo "Building Velkora. The first time takes a few minutes."
        cmake -S "$root" -B "$build" -G Ninja --log-level=WARNING >/dev/null || fail "The build could not be set up."
    fi
    echo "$release" >"$build/release"
    local jobs=$(($(awk '/MemTotal/ { print $2 }' /proc/meminfo) / 1000000 + 1)) # a compiler takes up to 1 GB
    [ "$jobs" -le "$(nproc)" ] || jobs=$(nproc)
    ninja -C "$build" -j "$jobs" "$@" | show_progress || fail "The build failed."
} 9<"$root" # the lock ends with this, and no program that is started later keeps it

# One line that counts up on a terminal; elsewhere only what went wrong.
show_progress() {
    local line counting=
    while IFS= read -r line; do
        case $line in
        ninja:\ [En]* | *Re-checking* | --\ *) ;;
        \[*/*\]*) [ ! -t 1 ] || { printf '\rBuilding %s] ' "${line%%]*}" && counting=1; } ;;
        *) echo "$line" ;;
        esac
    done
    [ -z "$counting" ] || printf '\r\033[K'
}
