-- The first time close to a member of a team that fights in turns.
function story()
  skippable()
  say("STATUE_NAME_4000_01", "near", "behind")
  hush()
end
