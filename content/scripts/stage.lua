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

-- Somebody says one or more lines. who: a label of the text tables, "" for nobody.
function say(who, ...)
  for _, line in ipairs { ... } do
    qov:play_text(who, number(line))
    qov:wait_touch()
    pause()
  end
end

-- The text box goes until somebody speaks again.
function hush() qov:close_text() end

-- The player chooses between two or three lines; gives 1 for the first.
function choose(first, second, third)
  if third then qov:choice(number(first), number(second), number(third)) else qov:choice(number(first), number(second)) end
  pause()
  return qov:chosen()
end

function wait(seconds) qov:wait(seconds) pause() end

-- The curtain, "black" or "white". speed: 0 fast, 1, 2 slow.
function cover(color, speed) qov:fade(color, "In" .. (speed or 0)) pause() end
function uncover(color, speed) qov:fade(color, "Out" .. (speed or 0)) pause() end

-- A picture of the story's folder, behind everything.
function backdrop(picture) qov:bg(picture, "", 0) end

function place(label, seconds) qov:place(label, seconds or 3) end
function music(cue, volume, seconds) qov:play_bgm(tostring(cue), volume or 100, seconds or 1.5) end
function silence(seconds) qov:play_bgm("0", 0, seconds or 1.5) end
function sound(label, volume) qov:play_se(label, volume or 100) end
function shake(size, seconds) qov:sh(size, size / 2, seconds or 0.5) end

-- The button that ends the story at once.
function skippable(yes) if yes == false then qov:skip_off() else qov:skip_on() end end
