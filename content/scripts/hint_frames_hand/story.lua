-- The same for a team that fights by hand.
function story()
  skippable()
  say("STATUE_NAME_4020_01", "frame", "together")
  hush()
end
