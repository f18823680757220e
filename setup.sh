#!/usr/bin/env bash
# What the game needs of the system. "play" and "test" source this file and call: need FOLDER THING...
# Packages are installed where that is allowed, and otherwise unpacked into the folder.

command -v dotnet >/dev/null || { echo "Please install the .NET 10 SDK." >&2; exit 1; }
export HOME=${HOME-~} DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 TESTINGPLATFORM_TELEMETRY_OPTOUT=1

package_of() {
    case $1 in
        font) echo fonts-noto-cjk ;;
        NotoColorEmoji.ttf) echo fonts-noto-color-emoji ;;
        DejaVuSans.ttf) echo fonts-dejavu-core ;;
        Xvfb) echo xvfb ;;
        libGL.so.1) echo libgl1 ;;
        libasound.so.2) echo '^libasound2(t64)?$' ;;  # apt takes a pattern: newer systems have another name
        libX11.so.6) echo libx11-6 ;;
        libXext.so.6) echo libxext6 ;;
        libXcursor.so.1) echo libxcursor1 ;;
        libXi.so.6) echo libxi6 ;;
        libXfixes.so.3) echo libxfixes3 ;;
        libXrandr.so.2) echo libxrandr2 ;;
        libXss.so.1) echo libxss1 ;;
        libEGL.so.1) echo libegl1 ;;
        libwayland-egl.so.1) echo libwayland-egl1 ;;
        libwayland-cursor.so.0) echo libwayland-cursor0 ;;
        libxkbcommon.so.0) echo libxkbcommon0 ;;
        libdecor) echo libdecor-0-plugin-1-cairo ;;
    esac
}

may_install() { [ "$(id -u)" = 0 ] || sudo -n true 2>/dev/null; }

lacks() {
    case $1 in
        font | *.ttf)
            local folders=() folder names=(-name "$1")
            [ "$1" != font ] || names=(-name 'NotoSans*CJK*' -o -name 'NotoSansSC-*' -o -name 'SourceHanSansSC-*')
            for folder in /usr/share/fonts /usr/local/share/fonts ~/.local/share/fonts ~/.fonts "$own/usr/share/fonts"; do
                [ ! -d "$folder" ] || folders+=("$folder")
            done
            [ ${#folders[@]} = 0 ] || [ -z "$(find -L "${folders[@]}" \( "${names[@]}" \) -print -quit 2>/dev/null)" ] ;;
        libdecor) [ -z "$(find {,"$own"}/usr/lib{,64,/*}/libdecor/plugins-1 -name '*.so' -print -quit 2>/dev/null)" ] ;;
        *.so.*) ! compgen -G "$own/usr/lib/*/$1" >/dev/null && ! PATH=$PATH:/sbin:/usr/sbin ldconfig -p | grep -F "$1 " >/dev/null ;;
        *) ! command -v "$1" >/dev/null ;;
    esac
}

install() {
    local root=()
    [ "$(id -u)" = 0 ] || root=(sudo -n)
    local apt=("${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=120)
    # The lists of a new system are empty, those of an old one may be out of date.
    "${apt[@]}" install -y --no-install-recommends "$@" || { "${apt[@]}" update && "${apt[@]}" install -y --no-install-recommends "$@"; }
}

unpack() (
    mkdir -p "$own/apt/lists/partial" "$own/apt/archives/partial" && cd "$own/apt" || exit
    apt=(apt-get -qq -o Dir::State::Lists="$own/apt/lists" -o Dir::Cache="$own/apt" -o Debug::NoLocking=1)
    "${apt[@]}" update || exit
    with_all=$("${apt[@]}" -s install --no-install-recommends "$@" | awk '/^Inst / { print $2 }')
    # shellcheck disable=SC2086
    "${apt[@]}" download $with_all || exit
    for file in ./*.deb; do dpkg -x "$file" "$own" || exit; done
    rm -rf "$own/apt"
)

need() {
    [ "$(uname)" = Linux ] || return 0
    own=$1/system
    shift
    local missing=() thing names log
    for thing; do ! lacks "$thing" || missing+=("$(package_of "$thing")"); done
    names=$(sed 's/[\^$]//g; s/(t64)?//g' <<<"${missing[*]}")
    if [ ${#missing[@]} != 0 ]; then
        if ! command -v apt-get >/dev/null; then
            echo "Please install what Debian calls $names; the game may not start or show its texts without."
        else
            log=$(mktemp)
            echo "Getting $names …"
            { if may_install; then install "${missing[@]}"; else unpack "${missing[@]}"; fi } >"$log" 2>&1 </dev/null ||
                { grep -E '^[EW]:' "$log" | head -n 5; echo "Please install $names; the game may not start or show its texts without."; }
            rm -f "$log"
        fi
    fi >&2
    [ -d "$own/usr" ] || return 0
    local libraries
    libraries=$(echo "$own"/usr/lib/*-linux-gnu*)
    export LD_LIBRARY_PATH=$libraries:$own${libraries#"$own/usr"}${LD_LIBRARY_PATH:+:$LD_LIBRARY_PATH}
    export LAMPLIGHT_FONTS=$own/usr/share/fonts
    [ ! -d "$libraries/dri" ] || export LIBGL_DRIVERS_PATH=$libraries/dri
    [ ! -d "$libraries/libdecor/plugins-1" ] || export LIBDECOR_PLUGIN_DIR=$libraries/libdecor/plugins-1
    [ ! -d "$own/usr/share/alsa" ] || export ALSA_CONFIG_DIR=$own/usr/share/alsa
}

# build [PROJECT]: says nothing unless it fails.
build() {
    local said
    said=$(dotnet build "$@" -c Release -v q -warnaserror "-warnnotaserror:NU1603;NU1900;NU1901;NU1902;NU1903;NU1904" --disable-build-servers 2>&1) && return
    grep -E ': (error|warning) ' <<<"$said" | sort -u || echo "$said"
    return 1
}
