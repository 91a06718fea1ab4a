-- The first time in the shop. Morpel keeps the till.
function story()
  skippable()
  say("STATUE_NAME_4110_01", "till", "left")
  hush()
end
