-- On the roof, when the storm of a memory hangs over it.
function story()
  skippable()
  memory()
  say("", "thunder")
  memory(false)
  hush()
end
