-- Between two fights in the hall: somebody else is about, and he is no guard.
function story()
  local brenzi, dafwin = cast("brenzi", "dafwin")
  skippable()
  say(brenzi, "listen")
  say(dafwin, "tile")
  say(brenzi, "tiptoe")
  hush()
end
