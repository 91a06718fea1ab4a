-- The first time before the frames of a statue. Brenzi hangs them.
function story()
  skippable()
  say("STATUE_NAME_4020_01", "frame", "room", "skills")
  hush()
end
