-- The first time in the workshop. Dafwin knows what a chisel feels like.
function story()
  skippable()
  say("STATUE_NAME_4010_01", "chisel", "minds", "again")
  hush()
end
