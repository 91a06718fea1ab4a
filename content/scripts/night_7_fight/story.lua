-- Whoever has said good evening.
function story()
  local ilvaro, zanmire, uncut = cast("ilvaro", "zanmire", "uncut")
  scene("depot", { [5] = uncut }, nil, 1)
  say("", "block")
  say(uncut, "evening", "saving", "become")
  enter(ilvaro, 1, "left")
  say(ilvaro, "struck")
  say(uncut, "please")
  enter(zanmire, 3, "right")
  say(zanmire, "again")
  say("", "quick")
  battlefield()
end
