-- The first night: a new keeper, three statues that wake, and one that never slept.
local note, ilvaro, brenzi, dafwin, dark = "Story_Note", "STATUE_NAME_4000_01", "STATUE_NAME_4020_01", "STATUE_NAME_4010_01", "Story_Dark"
local nobody = ""

function story()
  cover("black")
  skippable()
  music(106, 70, 2)
  backdrop("office")
  wait(0.6)
  uncover("black", 2)
  place("Story_Place_Office")
  wait(1.2)
  say(note, "note_1", "note_2", "note_3")
  say(nobody, "night_1")
  hush()
  cover("black", 1)

  backdrop("hall")
  wait(0.5)
  uncover("black", 1)
  place("Story_Place_Hall")
  wait(1.6)
  say(ilvaro, "steps_1", "steps_2")
  if choose("greet", "startle") == 1 then
    say(ilvaro, "greet_1")
  else
    say(ilvaro, "startle_1", "startle_2")
  end
  say(ilvaro, "ilvaro_1", "ilvaro_2")

  say(brenzi, "tiles_1", "tiles_2")
  say(ilvaro, "tiles_3")
  say(brenzi, "tiles_4")
  say(dafwin, "tiles_5")
  say(nobody, "night_2")
  say(dafwin, "dafwin_1")
  say(ilvaro, "dafwin_2")
  say(dafwin, "dafwin_3", "dafwin_4")
  hush()

  silence(1)
  wait(0.8)
  backdrop("east")
  wait(0.8)
  say(nobody, "lamp_1")
  say(brenzi, "lamp_2")
  music(107, 80, 2)
  say(dark, "dark_1")
  say(dafwin, "dark_2")
  say(ilvaro, "dark_3")
  say(dark, "dark_4")
  if choose("ask", "please") == 1 then
    say(dark, "ask_1")
    say(brenzi, "ask_2")
  else
    say(dark, "please_1", "please_2")
  end
  say(dark, "dark_5")
  hush()

  backdrop("hall")
  wait(0.8)
  say(dafwin, "wake_1")
  shake(8, 0.6)
  say(nobody, "wake_2")
  say(dafwin, "wake_3")
  say(ilvaro, "wake_4", "wake_5")
  say(brenzi, "wake_6")
  hush()
  cover("black", 1)

  backdrop("office")
  wait(0.4)
  uncover("black", 1)
  say(nobody, "night_3")
  say(note, "note_4")
  hush()
  silence(1.5)
  cover("black", 2)
end
