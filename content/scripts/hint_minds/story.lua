-- The first time among the minds. Brenzi has counted them.
function story()
  skippable()
  say("STATUE_NAME_4020_01", "frames", "keep", "rooms")
  hush()
end
