#!/usr/bin/env bash
# Everything a person does with this repository: ./go play | test | build | format | names | bench | steady | scenes FOLDER [NAME]
# It installs and builds what is missing, then runs the program itself; exit codes and signals pass through.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")"

usage() {
  cat <<'TEXT'
./go play                    play the game; --at PLACE begins there, --tour FOLDER plays by itself and saves pictures;
                             --workshop adds the tools of developers, --sandbox opens a level to try the light in
./go test                    build and check the content, run all tests
./go build                   fetch and build everything and check the content, run nothing
./go format                  format the code; with --check only say which files it would change
./go names                   write down what saved games know by name, after a location was changed
./go ground NAME add layer   change what a ground wears: add or remove, a layer, surface or cover, and its number
./go bench [FILTER]          measure the budgets
./go steady [HOURS [SEED]]   play at random, end and kill the game, visit every place again and again: nothing may break or grow
./go steady still            stand in every place: a frame in which nothing happens takes no time
./go scenes FOLDER [NAME]    save pictures of each ability and each popup, or of those with that name
TEXT
}

say() { printf '%s\n' "$*" >&2; }

said=
say_once() { [[ $said == *"$1"* ]] || say "$1"; said+=$1; }

# ---- what the machine needs

install() { # packages that Debian names
  if [ "$(id -u)" = 0 ] && command -v apt-get >/dev/null; then
    say "Installing $*."
    { apt-get install -y --no-install-recommends "$@" || { apt-get update && apt-get install -y --no-install-recommends "$@"; }; } >/dev/null 2>&1 && return
  fi
  say "Something is missing. Please run: sudo apt-get install $*"
  exit 1
}

need_graphics() {
  local wanted=() libraries
  libraries=$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p) || true # read to its end: a pipe that is closed early counts as failed
  [[ $libraries == *libGL.so.1* ]] || wanted+=(libgl1 libgl1-mesa-dri)
  [[ $libraries == *libX11.so.6* ]] || wanted+=(libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6)
  [ -n "${DISPLAY:-}" ] || command -v Xvfb >/dev/null || wanted+=(xvfb)
  [ ${#wanted[@]} = 0 ] || install "${wanted[@]}"
}

# ---- builds, only when something is newer; optimised, in a folder beside the one where editors build what can be stepped through

export BuiltByGo=true
all=Quarrymoor.slnx
program() { printf %s "artifacts/bin/$1/fast/Quarrymoor.$1"; } # PROJECT

sources='( -name *.cs -o -name *.csproj -o -name *.props -o -name *.glsl -o -name *.svg -o -name *.yaml -o -name *.json -o -name *.txt )'

changed_since() { # STAMP FOLDER…: is a source there newer than the stamp?
  local stamp=$1; shift
  [ ! -e "$stamp" ] || [ -n "$(set -f; find "$@" -path ./artifacts -prune -o -path '*/built' -prune -o -newer "$stamp" $sources -print -quit)" ]
}

newer() { [ "$2" -nt "$1" ] && printf %s "$2" || printf %s "$1"; } # STAMP WHOLE: a part may have been made with the whole

packages() { # PROJECT…: what it needs from elsewhere, when a project file has changed
  local project restored known
  command -v dotnet >/dev/null || { say "The .NET 10 SDK is missing. Please install it: the package is called dotnet-sdk-10.0."; exit 1; }
  mkdir -p artifacts
  export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
  for project; do
    restored=artifacts/restored-${project//\//-}
    known=$(newer "$restored" "artifacts/restored-$all")
    [ ! -e "$known" ] || [ -n "$(find . -path ./artifacts -prune -o \( -name '*.csproj' -o -name '*.props' \) -newer "$known" -print -quit)" ] || continue
    say_once "Fetching packages …"
    dotnet restore -v quiet "$project" >artifacts/restore.log 2>&1 || { cat artifacts/restore.log >&2; exit 1; }
    touch "$restored"
  done
}

build() { # PROJECT…: fetches and builds what has changed
  local project built
  packages "$@"
  for project; do
    built=artifacts/built-${project//\//-}
    changed_since "$(newer "$built" "artifacts/built-$all")" . || continue
    say_once "Building the program …"
    touch "$built.begun"
    dotnet build -graph --no-restore -v quiet -clp:NoSummary "$project" >artifacts/build.log 2>&1 || { grep -E 'error' artifacts/build.log | sort -u >&2; exit 1; }
    grep -E ' warning ' artifacts/build.log | sort -u >&2 || true
    mv "$built.begun" "$built"
  done
}

content() { # [rules]: pictures, sounds and places; with rules every place is played to its end if these have changed
  local built=artifacts/built-content${1:+-$1}
  changed_since "$(newer "$built" "artifacts/built-content-rules")" Content Art Model || return 0
  say_once "Drawing pictures and laying out places …"
  touch "$built.begun"
  "$(program Content)" "$@"
  mv "$built.begun" "$built"
}

# ---- running

on_a_screen() { # runs a program; without a display on a virtual one, which ends with it
  need_graphics
  if [ -n "${DISPLAY:-}" ]; then exec "$@"; fi
  local number code=0
  coproc SCREEN { exec Xvfb -displayfd 1 -screen 0 1280x1280x24 -noreset -nolisten tcp 2>/dev/null; }
  local screen=$SCREEN_PID
  read -r -t 20 number <&"${SCREEN[0]}" || { say "The virtual screen did not start."; kill "$screen" 2>/dev/null; exit 1; }
  DISPLAY=:$number "$@" &
  local program=$!
  trap 'kill -TERM $program 2>/dev/null' TERM INT HUP
  wait $program || code=$?
  while kill -0 $program 2>/dev/null; do wait $program || code=$?; done
  kill "$screen" 2>/dev/null || true
  exit $code
}

run_tests() { # both projects side by side: the one waits while the other reckons
  local passed=0 failed=0 project log line
  say "Rules and scenes …"
  for project in Rules Scenes; do "$(program "$project")" -noColor >artifacts/test-$project.log 2>&1 & done
  wait
  for project in Rules Scenes; do
    log=artifacts/test-$project.log
    awk '/\[FAIL\]/ { on = 1 } on && n++ < 200' "$log"
    line=$(grep -oE 'Total: [0-9]+, Errors: [0-9]+, Failed: [0-9]+, Skipped: [0-9]+' "$log" | tail -n 1) || { cat "$log"; say "$project did not finish."; exit 1; }
    read -r total errors fails skipped <<<"$(grep -oE '[0-9]+' <<<"$line" | xargs)"
    failed=$((failed + fails + errors)); passed=$((passed + total - fails - skipped))
  done
  echo "$passed passed, $failed failed"
  [ $failed = 0 ] && [ $passed -gt 0 ]
}

format() { # --check or nothing
  mkdir -p artifacts
  dotnet tool restore >artifacts/tools.log 2>&1 || { cat artifacts/tools.log >&2; exit 1; }
  if [ "$1" = --check ]; then dotnet csharpier check . || { say "Please run: ./go format"; exit 1; }; else dotnet csharpier format .; fi
}

case "${1:-}" in
  play)
    shift
    packages Content Game
    build Content
    content & drawing=$!
    build Game
    wait $drawing || exit 1
    if [ -z "${DISPLAY:-}" ] && [[ " $* " != *" --tour "* ]]; then
      say "There is no display here: the game plays a tour by itself and leaves its pictures in artifacts/tour."
      set -- --tour artifacts/tour "$@"
    fi
    on_a_screen "$(program Game)" "$@" ;;
  build) build $all; content rules >artifacts/places.txt; need_graphics ;;
  test) build $all; content rules >artifacts/places.txt; run_tests ;;
  format) format "${2:-}" ;;
  names) build Content; "$(program Content)" names ;;
  ground) [ $# -ge 4 ] || { usage; exit 2; }; build Content; "$(program Content)" "$@" ;;
  bench) shift; build Tests/Benchmarks; content; on_a_screen "$(program Benchmarks)" "$@" ;;
  steady) shift; build Tests/Scenes; content; on_a_screen "$(program Scenes)" steady "$@" ;;
  scenes) shift; [ $# -gt 0 ] && [[ $1 != -* ]] || { usage; exit 2; }; build Tests/Scenes; content; on_a_screen "$(program Scenes)" pictures "$@" ;;
  *) usage; exit 2 ;;
esac
