-- The first event.
function story()
  skippable()
  say("STATUE_NAME_4000_01", "soon", "bring")
  hush()
end
