-- The first time close to a member of a team that is led by hand.
function story()
  skippable()
  say("STATUE_NAME_4020_01", "hands", "thread")
  hush()
end
