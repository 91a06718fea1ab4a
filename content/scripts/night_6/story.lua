-- The fencing hall, whose mirrors are slow.
function story()
  local ilvaro, brenzi, dafwin, hobbin = cast("ilvaro", "brenzi", "dafwin", "hobbin")
  scene("mirrors", {}, 106)
  say("", "down", "hall", "us")
  enter(brenzi, 3)
  say(brenzi, "count")
  enter(ilvaro, 1)
  say(ilvaro, "slow")
  hobbin.name = "Story_Voice"
  enter(hobbin, 2, "down")
  say(hobbin, "way")
  hobbin.name = "STATUE_NAME_4240_01"
  say(hobbin, "tuesday")
  leave(brenzi, "right")
  enter(dafwin, 3, "right")
  say(dafwin, "what_for")
  act(hobbin, 3)
  say(hobbin, "point")
  if choose("now", "who") == 1 then
    say(hobbin, "closing")
  else
    say(hobbin, "one")
  end
  sound("door", 60)
  act(ilvaro, 8)
  say("", "masks")
  say(ilvaro, "seconds")
  hush()
  cover("black")
end
