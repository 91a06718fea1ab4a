-- One coat is missing from its hook, and does its round.
function story()
  local ilvaro, brenzi, zanmire, vellamire = cast("ilvaro", "brenzi", "zanmire", "vellamire")
  local stranger = statue("4220_01", "4220_0_vellamire", "Story_Voice")
  scene("cloak", { [1] = zanmire, [3] = brenzi }, 106)
  act(zanmire, 3)
  say("", "rows")
  say(zanmire, "numbers")
  say(brenzi, "out")
  say(stranger, "nine")
  leave(zanmire, "down", 0.5)
  enter(vellamire, 2, "up")
  enter(ilvaro, 1, "left")
  say(ilvaro, "skylight")
  if choose("who", "stop") == 1 then
    say(vellamire, "nobody")
  else
    say(vellamire, "relief")
  end
  say(ilvaro, "feet")
  silence(1)
  wait(0.4)
  act(brenzi, 8)
  sign(brenzi, "start")
  say("", "corner")
  say(ilvaro, "light")
  hush()
  cover("black")
end
