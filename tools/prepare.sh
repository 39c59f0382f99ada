# Sourced by ./play and ./test: installs what the build needs and lacks, then builds. Sets `build` to its folder.

packages=(
    clang-19 libclang-rt-19-dev lld-19 cmake ninja-build ccache pkg-config python3
    libogre-1.12-dev libimgui-dev libbullet-dev libsdl2-dev libopenal-dev libsndfile1-dev libfreetype-dev
    libtinygltf-dev libcurl4-openssl-dev nlohmann-json3-dev libpugixml-dev libssl-dev libzstd-dev
    libgtest-dev libbenchmark-dev libgl1-mesa-dri
)

install_missing() {
    local missing=()
    for package in "$@"; do
        [ -e "/var/lib/dpkg/info/$package.list" ] || [ -e "/var/lib/dpkg/info/$package:amd64.list" ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    echo "Installing: ${missing[*]}"
    local root=()
    [ "$(id -u)" -eq 0 ] || root=(sudo)
    "${root[@]}" apt-get update -q >/dev/null
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends "${missing[@]}" >/dev/null && return
    echo "That failed. As root: apt-get install --no-install-recommends ${missing[*]}" >&2
    return 1
}

# build_project PRESET TARGET...
build_project() {
    local preset=$1
    shift
    build=build/$preset
    if [ ! -e "$build/build.ninja" ]; then
        echo "Building in $build; the first time takes some minutes"
        local output
        output=$(cmake --preset "$preset" 2>&1) || { echo "$output"; exit 1; }
    fi
    local quiet=--quiet
    [ -t 1 ] && quiet= # on a terminal ninja shows how far it is, in one line
    ninja -C "$build" ${NINJA_JOBS:+-j "$NINJA_JOBS"} $quiet "$@" || exit 1
}
