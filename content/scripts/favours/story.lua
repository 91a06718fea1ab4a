-- Who has moved in has left something behind.
function story()
  local pellorin, vellamire, hobbin, grisandel = cast("pellorin", "vellamire", "hobbin", "grisandel")
  scene("hall", { [2] = pellorin }, 101)
  say("", "list")
  say(pellorin, "noon")
  enter(vellamire, 1, "up")
  say(vellamire, "wing")
  enter(hobbin, 3, "right")
  say(hobbin, "encore")
  if choose("why", "go") == 1 then
    say(vellamire, "place")
  else
    say(pellorin, "early")
  end
  say(hobbin, "lion")
  leave(vellamire, "up")
  leave(hobbin, "right")
  leave(pellorin, "left")
  enter(grisandel, 2)
  act(grisandel, 3)
  say(grisandel, "nothing")
  sign(grisandel, "silence")
  wait(1)
  say(grisandel, "coat")
  say("", "window")
  hush()
  cover("black")
end
