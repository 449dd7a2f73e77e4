# What the game and its tests need from the system: says in one line what is missing and installs it where it may.
# Sourced by play and test.

say() { echo "$*" >&2; }
stop() { say "$*"; exit 1; }

need_dotnet() {
  command -v dotnet >/dev/null || stop "The .NET 10 SDK is missing: see https://dotnet.microsoft.com/download"
  dotnet --list-sdks | grep -q '^1[0-9]\.' || stop "This needs the .NET 10 SDK, here is only $(dotnet --version)"
}

has_library() {
  # ldconfig lies in a folder that isn't everybody's path
  PATH=$PATH:/sbin:/usr/sbin ldconfig -p | grep -q "$1"
}

# bring WHAT PACKAGE ...: with apt, as root or where sudo asks for no password; else says what to type
bring() {
  local what=$1 as=()
  shift
  ((EUID == 0)) || as=(sudo -n)
  if ! command -v apt-get >/dev/null; then
    say "$what is missing: install it with your system's package manager"
    return 1
  fi
  if ((EUID != 0)) && ! sudo -n true 2>/dev/null; then
    say "$what is missing: sudo apt-get install $*"
    return 1
  fi
  say "$what is missing: installing $*"
  "${as[@]}" apt-get update -qq >/dev/null 2>&1 || true
  "${as[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$@" >/dev/null 2>&1 || {
    say "$what could not be installed: apt-get install $*"
    return 1
  }
}

# What every Linux desktop has, and a bare machine lacks.
need_opengl() {
  [[ $(uname) == Linux ]] || return 0
  has_library libGL.so.1 && has_library libX11.so.6 && has_library libXext.so.6 && return 0
  bring OpenGL libgl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1
}

# A screen that nobody sees, and hands for it.
need_virtual_screen() {
  command -v Xvfb >/dev/null && command -v openbox >/dev/null && command -v xdotool >/dev/null && command -v wmctrl >/dev/null && return 0
  bring "A virtual screen" xvfb openbox xdotool wmctrl
}

# Some tests of the server let two of them share their players through it.
need_redis() {
  command -v redis-server >/dev/null || bring Redis redis-server
}
