-- Pellorin is wound up, and leads until twelve.
function story()
  local ilvaro, brenzi, pellorin = cast("ilvaro", "brenzi", "pellorin")
  scene("clock", { [1] = brenzi, [2] = pellorin }, 106)
  act(pellorin, 3)
  say(pellorin, "found")
  say(brenzi, "where")
  say(pellorin, "back", "arm")
  if choose("once", "twice") == 1 then
    sound("clock", 50)
    say(pellorin, "tickles")
  else
    sound("clock", 50)
    wait(0.4)
    sound("stir", 70)
    shake(2, 0.3)
    sign(pellorin, "start")
    say(pellorin, "crack")
  end
  enter(ilvaro, 3, "right")
  say(ilvaro, "long")
  say(pellorin, "twelve", "follow")
  say("", "rule")
  hush()
  cover("black")
end
