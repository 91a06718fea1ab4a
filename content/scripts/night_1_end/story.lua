-- The stranger gives the tiles back, and one is missing.
function story()
  local ilvaro, brenzi, dafwin, zanmire = cast("ilvaro", "brenzi", "dafwin", "zanmire")
  scene("east", { [1] = ilvaro, [2] = zanmire, [3] = brenzi }, 101, 1)
  say("", "thief")
  say(zanmire, "enough")
  say(brenzi, "four")
  sound("tiles", 80)
  say(zanmire, "three", "one")
  say(ilvaro, "tiles")
  say(zanmire, "pulled")
  sign(brenzi, "silence")
  if choose("come", "owe") == 1 then
    say(zanmire, "crate")
  else
    say(zanmire, "floor")
  end
  leave(zanmire, "down")
  wait(0.4)
  say(brenzi, "count")
  say("", "rain_1", "rain_2")
  hush()
  cover("black")
end
