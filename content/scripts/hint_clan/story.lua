-- The first evening in the clan's town.
function story()
  skippable()
  say("STATUE_NAME_4080_01", "walk", "wave", "give")
  hush()
end
