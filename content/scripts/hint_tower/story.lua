-- The first time at the clock tower.
function story()
  skippable()
  say("STATUE_NAME_4020_01", "floors", "cards", "lives")
  hush()
end
