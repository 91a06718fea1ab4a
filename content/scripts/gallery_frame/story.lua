-- Before the Reflection: its frame hangs there, and it isn't in it.
function story()
  local ilvaro, brenzi = cast("ilvaro", "brenzi")
  skippable()
  enter(brenzi, 3, "right")
  say(brenzi, "frame")
  enter(ilvaro, 1, "left")
  say(ilvaro, "picture")
  say(brenzi, "mirror")
  leave(ilvaro, "left", 0.3)
  leave(brenzi, "right", 0.3)
  hush()
end
