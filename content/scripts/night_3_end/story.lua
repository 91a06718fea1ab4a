-- She who was there before the house.
function story()
  local ilvaro, brenzi, dafwin = statue("4000_01", "4000_0_ilvaro"), statue("4020_01", "4020_0_brenzi"), statue("4010_01", "4010_0_dafwin")
  local grisandel = statue("3040_01", "3040_0_grisandel")
  cover("black")
  skippable()
  music(107, 70, 1.5)
  backdrop("cellar")
  enter(grisandel, 2)
  enter(ilvaro, 1)
  enter(brenzi, 3)
  uncover("black", 2)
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
  say("", "hook")
  silence(2)
  say("", "evening")
  hush()
  cover("black")
end
