-- She who was there before the house.
function story()
  local ilvaro, brenzi, dafwin, grisandel = cast("ilvaro", "brenzi", "dafwin", "grisandel")
  scene("cellar", { [1] = ilvaro, [2] = grisandel, [3] = brenzi }, 101)
  say("", "tall")
  say(grisandel, "lamp", "walk")
  say(ilvaro, "around")
  say(grisandel, "on", "still")
  say(brenzi, "faces")
  say(grisandel, "alone", "arms")
  if choose("upstairs", "others") == 1 then
    say(grisandel, "sun")
  else
    say(grisandel, "ceiling")
  end
  leave(grisandel, "up", 1)
  say("", "hook", "joins")
  silence(2)
  wait(0.8)
  sound("steps", 60)
  act(ilvaro, 3)
  act(brenzi, 8)
  say("", "evening")
  hush()
  cover("black")
end
