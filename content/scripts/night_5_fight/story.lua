-- Before the Watchman's Coat: she who lights its lantern knows what it sees.
function story()
  local vellamire, ilvaro = cast("vellamire", "ilvaro")
  skippable()
  say(vellamire, "first")
  say(ilvaro, "behind")
  say(vellamire, "gone")
  say("", "rule")
  hush()
end
