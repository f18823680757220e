# Finds out what the game needs from this machine and gets it. Sourced by ./play and ./test.

# Where packages are unpacked when they can't be installed.
own=${LAMPLIGHT_PACKAGES:-${XDG_DATA_HOME:-$HOME/.local/share}/Lamplight/packages}

has_font() { [ -e /usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc ] || [ -e "$own/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc" ]; }
has_library() { ldconfig -p 2>/dev/null | grep -q "$1" || compgen -G "$own/usr/lib/*/$1*" >/dev/null; }
has_program() { command -v "$1" >/dev/null 2>&1 || [ -x "$own/usr/bin/$1" ]; }

# need PACKAGE...: installs them, or unpacks them into a folder of our own.
need() {
  [ $# -gt 0 ] || return 0
  if ! command -v apt-get >/dev/null 2>&1; then
    echo "please install: $*" >&2
    return 0
  fi
  echo "getting $*" >&2
  if [ "$(id -u)" = 0 ]; then
    { apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$@"; } >/dev/null 2>&1 && return 0
  fi
  local all
  all=$(apt-cache depends --recurse --no-recommends --no-suggests --no-conflicts --no-breaks --no-replaces --no-enhances "$@" 2>/dev/null | grep '^\w' | sort -u)
  mkdir -p "$own/.fetched" && (
    cd "$own/.fetched" || exit 1
    for package in ${all:-$*}; do
      dpkg -s "$package" >/dev/null 2>&1 && continue
      apt-get download "$package" >/dev/null 2>&1
    done
    for file in *.deb; do [ -f "$file" ] && dpkg -x "$file" "$own" && rm "$file"; done
  )
}

use_own() {
  [ -d "$own/usr" ] || return 0
  export LAMPLIGHT_FONTS="$own/usr/share/fonts" PATH="$own/usr/bin:$PATH"
  local folder
  for folder in "$own"/usr/lib/*-linux-gnu*; do export LD_LIBRARY_PATH="$folder${LD_LIBRARY_PATH:+:$LD_LIBRARY_PATH}"; done
}

if ! command -v dotnet >/dev/null 2>&1; then
  echo "the .NET 10 SDK is needed" >&2
  exit 1
fi
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
