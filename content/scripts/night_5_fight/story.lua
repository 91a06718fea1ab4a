-- Before the Watchman's Coat: she who lights its lantern knows what it sees.
function story()
  local vellamire, ilvaro = cast("vellamire", "ilvaro")
  skippable()
  enter(vellamire, 3)
  say(vellamire, "first")
  enter(ilvaro, 1, "left")
  say(ilvaro, "behind")
  say(vellamire, "gone")
  say("", "rule")
  leave(ilvaro, "left", 0.3)
  leave(vellamire, "right", 0.3)
  hush()
end
