-- What every story is given. A story is one function, story(), that reads from the first line to the last: whatever has to be waited
-- for is waited for in here.
local qov = QOvLua()
local play

-- The game calls these two.
function main()
  play = coroutine.create(story)
  waitRelease()
end

function waitRelease()
  local well, problem = coroutine.resume(play)
  if not well then error(problem, 0) end
  if coroutine.status(play) == "dead" then qov:end_script() end
end

local pause = coroutine.yield

local function number(line)
  return lines[line] or error("there is no line '" .. tostring(line) .. "'", 3)
end

-- A statue that plays in the story: its number and rank, its model. as: the label of the name under which it speaks, if the player
-- doesn't know its own yet.
function statue(id, model, as)
  qov:load_chr_voice(id)
  return { id = id, model = model, name = as or "STATUE_NAME_" .. id }
end

-- Who plays in stories, and the numbers of their statues.
local people = {
  ilvaro = 4000, dafwin = 4010, brenzi = 4020, zanmire = 4080, morpel = 4110, vellamire = 4220, hobbin = 4240, korvath = 4260,
  pellorin = 4290, grisandel = 3040, master = 5250, uncut = 5280, somebody = 5290, hannick = 5299,
}

-- Some of them by their names, in this order.
function cast(name, ...)
  local id = people[name] or error("nobody is called '" .. tostring(name) .. "'", 2)
  local one = statue(id .. "_01", id .. "_0_" .. name)
  if select("#", ...) == 0 then return one end
  return one, cast(...)
end

local speaker

-- Somebody says one or more lines. who: a statue, a label of the text tables, or "" for nobody. A statue begins with a few tones of its
-- voice, and moves if it is on the stage.
function say(who, ...)
  local name = who
  if speaker and speaker ~= who then act(speaker, 0) end
  if type(who) == "table" then
    name = who.name
    if speaker ~= who then qov:play_voice(who.id:sub(1, 4) .. "_11", 70) end
    act(who, 1)
  end
  speaker = type(who) == "table" and who or nil
  for _, line in ipairs { ... } do
    qov:play_text(name, number(line))
    qov:wait_touch()
    pause()
  end
end

-- Who speaks comes half a step nearer into the light, and the others look at him: the stage does that by itself.

-- How a statue stands: 0 it listens, 1 speaks, 2 doubts, 3 looks away. Gestures end by themselves: 4 nods, 5 opens a hand, 6 puts it
-- aside, 7 bows, 8 starts. In a line of text, "{5}" has the speaker do it at that word.
function act(who, pose) if who.stands then qov:chract(who.id, who.model, pose) end end

-- A sign beside somebody's head, for a moment: "start" !, "ask" ?, "silence" ..., "anger" a crack, "idea" a flame.
function sign(who, name, size) if who.stands then qov:moji_ef(who.id, who.model, "ef_tak_" .. name, 0.2, 0.12, size or 1) end end

-- Light around somebody, such as "aura_brave", until it is put out.
function glow(who, effect) if who.stands then qov:chr_ef(who.id, who.model, effect) end end
function dim(who, effect) if who.stands then qov:chr_ef_off(who.id, who.model, effect) end end

-- A light of its own, such as "#402060", until white gives it back to the stage.
function light(who, color) qov:chr_color(who.id, who.model, color or "#FFFFFF") end

-- Brings a statue on the stage. where: 1 left, 2 middle, 3 right, 4 to 6 behind them. from: "left", "right", "up", "down", or nothing: it stands there and comes out of the dark.
function enter(who, where, from, seconds)
  qov:chr(who.id, who.model, 0, where, from and "slide_in_" .. from or "cut", seconds or 0.7)
  who.stands = true
  pause()
end

function leave(who, to, seconds)
  qov:chr_off(who.id, who.model, to and "slide_out_" .. to or "cut_out", seconds or 0.5)
  who.stands = false
  if speaker == who then speaker = nil end
end

-- The text box goes until somebody speaks again.
function hush() qov:close_text() end

-- The player chooses between two or three lines; gives 1 for the first.
function choose(first, second, third)
  if third then qov:choice(number(first), number(second), number(third)) else qov:choice(number(first), number(second)) end
  pause()
  return qov:chosen()
end

-- The player writes his name into the night book.
function sign_book() qov:name_input() qov:wait_end_scene("NameEntryUI") pause() end

function wait(seconds) qov:wait(seconds) pause() end

-- The curtain, "black" or "white". speed: 0 fast, 1, 2 slow.
function cover(color, speed) qov:fade(color, "In" .. (speed or 0)) pause() end
function uncover(color, speed) qov:fade(color, "Out" .. (speed or 0)) pause() end

-- A picture of the story's folder, behind everything. In a battle, its ground and all who fight there go until the story is over.
function backdrop(picture)
  qov:active_maproot(false)
  qov:active_chararoot(false)
  qov:bg(picture, "", 0)
end

-- A story begins, or goes on elsewhere. there: who stands there when the curtain goes up, by place, as { [1] = ilvaro, [3] = dafwin }.
function scene(picture, there, tune, speed)
  cover("black")
  skippable()
  if tune then music(tune) end
  backdrop(picture)
  for where = 1, 6 do if there[where] then enter(there[where], where) end end
  uncover("black", speed or 2)
end

-- The last line of a story before or in a fight: the backdrop gives way to it.
function battlefield()
  hush()
  cover("black")
  qov:bg_off()
  qov:active_maproot(true)
  qov:active_chararoot(true)
  uncover("black")
end

-- What a story gives the player's team in a battle of turns: a buff such as "BUFF_ATTACK_UP" for three turns, the next turn (100), and so
-- many percent of a comeback. Give it at the beginning, then who skips the story has it as well.
function strengthen(buff) qov:buff_player_all(buff) end
function hasten(gauge) qov:active_gauge_player_all(gauge) end
function comeback(percent) qov:reversal_gauge(percent) end

-- In a battle: the memory that the air of its area comes from (content/server/airs.csv).
function memory(shown) qov:xaru_effect_mind(shown ~= false) end

function place(label, seconds) qov:place(label, seconds or 3) end
function music(cue, volume, seconds) qov:play_bgm(tostring(cue), volume or 100, seconds or 1.5) end
function silence(seconds) qov:play_bgm("0", 0, seconds or 1.5) end

local sounds = { steps = 920, tiles = 921, door = 922, stir = 923, clock = 924, paper = 925, blow = 817 }
function sound(name, volume) qov:play_se("sysresi_" .. (sounds[name] or error("there is no sound '" .. name .. "'", 2)), volume or 100) end

function shake(size, seconds) qov:sh(size, size / 2, seconds or 0.5) end

-- The button that ends the story at once.
function skippable(yes) if yes == false then qov:skip_off() else qov:skip_on() end end

-- After the story, in place of the way back: the battle of a stage. The guide of that name helps whoever hesitates in it.
function fight(stage, guide) qov:goto_vorlan(stage, "", 0, 0, 0, guide or "", 4) end
