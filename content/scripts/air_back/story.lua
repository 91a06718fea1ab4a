-- Where the clock runs backwards, wounds do, too.
function story()
  skippable()
  memory()
  say("", "back")
  memory(false)
  hush()
end
