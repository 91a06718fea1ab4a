-- Between two fights in the hall: somebody else is about, and he is no guard.
function story()
  local brenzi, dafwin = cast("brenzi", "dafwin")
  skippable()
  enter(brenzi, 1, "left")
  say(brenzi, "listen")
  enter(dafwin, 3, "right")
  say(dafwin, "tile")
  say(brenzi, "tiptoe")
  leave(brenzi, "left", 0.3)
  leave(dafwin, "right", 0.3)
  hush()
end
