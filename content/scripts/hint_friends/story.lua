-- The first look at who else is awake. Zanmire knows them all.
function story()
  skippable()
  say("STATUE_NAME_4080_01", "met", "halls", "back")
  hush()
end
