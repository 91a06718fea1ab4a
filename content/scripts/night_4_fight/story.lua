-- Before the Tower Clock: who has stood on it for a hundred years knows how it goes on.
function story()
  local pellorin, brenzi = cast("pellorin", "brenzi")
  skippable()
  say(pellorin, "one")
  say(brenzi, "then")
  say(pellorin, "tiles")
  say("", "rule")
  hush()
end
