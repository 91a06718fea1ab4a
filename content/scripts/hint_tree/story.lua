-- The first growth tree. Ilvaro has stood before his for a while.
function story()
  skippable()
  say("STATUE_NAME_4000_01", "tree", "way", "far")
  hush()
end
