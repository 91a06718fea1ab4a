-- Before the last fight by hand: who keeps the rain off the house has seen who waits on its roof. The battle's ground is the stage.
function story()
  local korvath, ilvaro = cast("korvath", "ilvaro")
  skippable()
  enter(korvath, 3)
  say(korvath, "wet", "queen")
  enter(ilvaro, 1, "left")
  say(ilvaro, "door")
  say(korvath, "chimneys")
end
