# Sourced by play and check: installs what is missing, then configures and builds.

prepare_packages() {
  local missing
  # dpkg-query fails for packages it never heard of: those are the missing ones.
  missing=$({ xargs -a "$top/scripts/packages.txt" dpkg-query -W -f='${db:Status-Abbrev}${Package}\n' 2>/dev/null || true; } |
    sed -n 's/^ii *//p' | sort -u | comm -13 - <(sort -u "$top/scripts/packages.txt"))
  [ -n "$missing" ] || return 0
  echo "Installing:" $missing
  local root=""
  [ "$(id -u)" = 0 ] || root=sudo
  $root apt-get update -qq
  # shellcheck disable=SC2086
  DEBIAN_FRONTEND=noninteractive $root apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# build FOLDER [cmake options]: configures on the first run only, then builds what changed, or only $TARGETS of it.
build() {
  local dir="$top/$1"
  shift
  [ -f "$dir/build.ninja" ] || cmake -S "$top" -B "$dir" -G Ninja -DCMAKE_CXX_COMPILER=clang++-16 "$@"
  ninja -C "$dir" ${TARGETS:-all}
}
