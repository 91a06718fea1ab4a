-- The stranger gives the tiles back, and one is missing.
function story()
  local ilvaro, brenzi, dafwin = statue("4000_01", "4000_0_ilvaro"), statue("4020_01", "4020_0_brenzi"), statue("4010_01", "4010_0_dafwin")
  local zanmire = statue("4080_01", "4080_0_zanmire")
  cover("black")
  skippable()
  music(107, 70, 1.5)
  backdrop("east")
  enter(ilvaro, 1)
  enter(brenzi, 3)
  enter(zanmire, 2)
  uncover("black", 1)
  say(zanmire, "enough")
  say(brenzi, "four")
  say(zanmire, "three", "one")
  say(ilvaro, "tiles")
  say(zanmire, "pulled")
  if choose("come", "owe") == 1 then
    say(zanmire, "crate")
  else
    say(zanmire, "floor")
  end
  leave(zanmire, "down")
  say(brenzi, "count")
  say("", "rain_1", "rain_2")
  hush()
  cover("black")
end
