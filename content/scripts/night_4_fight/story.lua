-- Before the Tower Clock: who has stood on it for a hundred years knows how it goes on.
function story()
  local pellorin, brenzi = cast("pellorin", "brenzi")
  skippable()
  enter(pellorin, 3)
  say(pellorin, "one")
  enter(brenzi, 1, "left")
  say(brenzi, "then")
  say(pellorin, "tiles")
  say("", "rule")
  leave(brenzi, "left", 0.3)
  leave(pellorin, "right", 0.3)
  hush()
end
