-- The clock strikes an hour that doesn't exist, and nobody has wound it up.
function story()
  local ilvaro, brenzi, pellorin = cast("ilvaro", "brenzi", "pellorin")
  local stranger = statue("4290_01", "4290_0_pellorin", "Story_Voice")
  scene("clock", { [1] = ilvaro, [3] = brenzi }, 107)
  sound("clock", 90)
  act(ilvaro, 3)
  say("", "half")
  say(brenzi, "time")
  say(ilvaro, "never")
  say(stranger, "right")
  act(brenzi, 8)
  enter(pellorin, 2, "up")
  say(ilvaro, "hour")
  say(pellorin, "rare", "eight")
  if choose("who", "me") == 1 then
    say(ilvaro, "sundays")
  else
    say(ilvaro, "stairs")
  end
  say(pellorin, "winters")
  shake(3, 0.5)
  sound("stir", 80)
  act(ilvaro, 3)
  say("", "roll")
  say(ilvaro, "edge")
  hush()
  cover("black")
end
