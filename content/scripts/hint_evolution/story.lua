-- The first look at who one could become.
function story()
  skippable()
  say("STATUE_NAME_4020_01", "more", "needs")
  hush()
end
