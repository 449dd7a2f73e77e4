# System dependencies of the game and its tests: each function installs what is missing if it has the rights,
# and otherwise says in one line what to install. Sourced by play, test and measure.

APT_LOCK_SECONDS=${APT_LOCK_SECONDS:-600}

say() { echo "$*" >&2; }
stop() { say "$*"; exit 1; }

need_dotnet() {
  command -v dotnet >/dev/null || stop "The .NET 10 SDK is missing: see https://dotnet.microsoft.com/download"
  dotnet --list-sdks | grep -q '^1[0-9]\.' || stop "This needs the .NET 10 SDK, here is only $(dotnet --version)"
}

# build [ARGUMENT ...]: silent unless it fails
build() { run_quietly dotnet build "$@"; }

# The game for players: compiled ahead of time, its first picture comes a quarter sooner.
game=src/Desktop/bin/play/Marchwyn.Desktop
# The folder is relative to the project, because publish can't write to a full path with an apostrophe.
build_game() { run_quietly dotnet publish src/Desktop -p:PublishDir=bin/play/; }

run_quietly() {
  local log
  log=$("$@" -v quiet -nologo 2>&1) ||
    stop "The project does not build:"$'\n'"$(grep -E 'error' <<<"$log" | sort -u || echo "$log")"
}

has_library() {
  # ldconfig is not on every user's PATH; grep reads to the end, since a broken pipe would count as "missing"
  PATH=$PATH:/sbin:/usr/sbin ldconfig -p | grep -F "$1" >/dev/null
}

# Runs apt-get as root and prints its output if it fails. It retries while another program holds one of apt's locks:
# apt's own timeout option covers only dpkg's lock, not those of the package lists and the download cache.
apt_get() {
  local sudo=() output deadline=$((SECONDS + APT_LOCK_SECONDS)) is_waiting=0
  ((EUID == 0)) || sudo=(sudo -n)
  until output=$("${sudo[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -y -qq "$@" 2>&1); do
    if [[ $output != *"Could not get lock"* ]] || ((SECONDS >= deadline)); then
      say "$output"
      return 1
    fi
    ((is_waiting++)) || say "Waiting for another program to release the package manager ..."
    sleep 2
  done
}

# install_packages DESCRIPTION PACKAGE ...
install_packages() {
  local what=$1
  shift
  if ! command -v apt-get >/dev/null; then
    say "$what is missing: install it with your system's package manager"
    return 1
  fi
  if ((EUID != 0)) && ! sudo -n true 2>/dev/null; then
    say "$what is missing: sudo apt-get install $*"
    return 1
  fi
  say "$what is missing: installing $*"
  # one unreachable source fails the update, but the packages may still be available
  apt_get update || true
  apt_get install --no-install-recommends "$@" || {
    say "$what could not be installed: apt-get install $*"
    return 1
  }
}

# Every Linux desktop has these libraries; a bare server doesn't.
need_opengl() {
  [[ $(uname) == Linux ]] || return 0
  has_library libGL.so.1 && has_library libX11.so.6 && has_library libXext.so.6 && return 0
  install_packages OpenGL libgl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1
}

# A headless X server with a window manager, and tools that send input to it.
need_virtual_screen() {
  local program
  for program in Xvfb openbox xdotool wmctrl; do
    command -v $program >/dev/null || { install_packages "A virtual screen" xvfb openbox xdotool wmctrl; return; }
  done
}

# The cluster tests connect two servers through Redis.
need_redis() {
  command -v redis-server >/dev/null || install_packages Redis redis-server
}

# The backend's tests also run on PostgreSQL, which they start themselves. Debian keeps its programs off the PATH.
need_postgres() {
  command -v initdb >/dev/null || compgen -G '/usr/lib/postgresql/*/bin/initdb' >/dev/null ||
    install_packages PostgreSQL postgresql
}
