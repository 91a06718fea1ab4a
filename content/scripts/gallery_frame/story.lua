-- Before the Reflection: its frame hangs there, and it isn't in it.
function story()
  local ilvaro, brenzi = cast("ilvaro", "brenzi")
  skippable()
  say(brenzi, "frame")
  say(ilvaro, "picture")
  say(brenzi, "mirror")
  hush()
end
