-- What was in the block.
function story()
  local ilvaro, dafwin, somebody = cast("ilvaro", "dafwin", "somebody")
  scene("depot", { [2] = somebody }, nil, 1)
  say("", "left")
  say(somebody, "mine")
  enter(dafwin, 1, "left")
  say(dafwin, "both")
  say(somebody, "say")
  enter(ilvaro, 3, "right")
  say(ilvaro, "back")
  say("", "echo")
  battlefield()
end
