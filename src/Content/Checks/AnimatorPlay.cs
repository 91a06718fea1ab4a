using Qov.Engine;

namespace Qov.Content;

/// <summary>Plays an animator as the game does: fires triggers and looks at its state once a frame.</summary>
sealed class AnimatorPlay
{
    const float Frame = 1f / 60;
    const int Longest = 20 * 60;

    readonly Dictionary<(AnimatorTemplate, string), string?> done = [];

    /// <summary>Hears what the animator calls.</summary>
    sealed class Ear : Component
    {
        public readonly HashSet<string> Heard = [];

        public override bool Call(string operation, object? argument = null) => Heard.Add(operation) || true;
    }

    /// <param name="plays">Triggers, each with the states and calls that must follow it: "In>OpenAnimationEnd Out>End".</param>
    /// <returns>What didn't happen, or null if all is well.</returns>
    public string? Fails(AnimatorTemplate template, string plays)
    {
        if (!done.TryGetValue((template, plays), out string? failure))
            done[(template, plays)] = failure = Play(template, plays);
        return failure;
    }

    static string? Play(AnimatorTemplate template, string plays)
    {
        var stage = new SceneObject("stage", scene: new Scene("check"));
        try
        {
            foreach (string part in template.States.SelectMany(state => state.Tracks).Select(track => track.Part).Distinct())
                if (part.Length > 0)
                    _ = new SceneObject(part, stage);
            var ear = stage.Add<Ear>();
            var animator = stage.Add<Animator>();
            animator.Template = template;
            foreach (string promise in plays.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] steps = promise.Split('>');
                if (!animator.Knows(steps[0]))
                {
                    var triggers = template.States.SelectMany(state => state.On ?? [state.Name]);
                    return $"{template.Name} has no trigger '{steps[0]}'{Problems.Suggest(steps[0], triggers)}";
                }
                var awaited = steps[1..].ToHashSet();
                ear.Heard.Clear();
                animator.SetTrigger(steps[0]);
                for (int frame = 0; frame < Longest && (awaited.Count > 0 || frame == 0); frame++)
                {
                    animator.Advance(frame == 0 ? 0 : Frame);
                    awaited.Remove(animator.StateName);
                    awaited.ExceptWith(ear.Heard);
                }
                if (awaited.Count > 0)
                    return $"after '{steps[0]}' {template.Name} never comes to {string.Join(" and ", awaited)}; "
                        + $"it stays in '{animator.StateName}'";
            }
            return null;
        }
        finally
        {
            stage.Active = false; // so that the engine forgets it
        }
    }
}
