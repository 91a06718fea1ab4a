-- The first of the rounds that are walked every night.
function story()
  skippable()
  say("STATUE_NAME_4000_01", "rounds", "pockets")
  hush()
end
