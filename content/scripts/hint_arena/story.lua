-- The first time in the arena.
function story()
  skippable()
  say("STATUE_NAME_4010_01", "out", "tired", "ring")
  hush()
end
