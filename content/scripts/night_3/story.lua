-- What lies in the straw of the cellar.
function story()
  local ilvaro, brenzi, dafwin, zanmire = cast("ilvaro", "brenzi", "dafwin", "zanmire")
  scene("cellar", { [2] = dafwin }, 106)
  act(dafwin, 3)
  say("", "cellar")
  say(dafwin, "straw", "number")
  enter(brenzi, 3, "right")
  say(brenzi, "open")
  wait(0.4)
  sound("door", 80)
  shake(3, 0.3)
  say("", "hand")
  say(dafwin, "asked", "holds")
  sound("paper", 80)
  say(brenzi, "label")
  enter(zanmire, 1, "down")
  say(zanmire, "labels")
  if choose("where", "want") == 1 then
    say(zanmire, "under")
  else
    say(zanmire, "mine")
  end
  say(dafwin, "go")
  hush()
  cover("black")
end
