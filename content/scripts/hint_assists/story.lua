-- The first time among the helpers. Dafwin never stands alone.
function story()
  skippable()
  say("STATUE_NAME_4010_01", "three", "kin", "first")
  hush()
end
