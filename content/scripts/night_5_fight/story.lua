-- Before the Watchman's Coat: she who lights its lantern knows what it sees.
function story()
  local vellamire, ilvaro = statue("4220_01", "4220_0_vellamire"), statue("4000_01", "4000_0_ilvaro")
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
