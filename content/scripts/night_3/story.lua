-- What lies in the straw of the cellar.
function story()
  local ilvaro, brenzi, dafwin = statue("4000_01", "4000_0_ilvaro"), statue("4020_01", "4020_0_brenzi"), statue("4010_01", "4010_0_dafwin")
  local zanmire = statue("4080_01", "4080_0_zanmire")
  cover("black")
  skippable()
  music(106, 70, 1.5)
  backdrop("cellar")
  enter(dafwin, 2)
  uncover("black", 2)
  say(dafwin, "straw", "number")
  enter(brenzi, 3, "right")
  say(brenzi, "open")
  sound("SELECT", 60)
  say("", "hand")
  say(dafwin, "asked", "holds")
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
