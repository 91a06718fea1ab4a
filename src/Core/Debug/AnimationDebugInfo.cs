/*
 * Adds a text box to the last canvas layer on the first frame and refills it at the end of each
 * frame from the animator found on the same object. Without a canvas there is no box, and the text
 * is then not even built.
 */
using GwSystem.GwUtil;

namespace GwSystem.GwDebug;

/// <summary>Shows on the screen what the animator of its object plays.</summary>
public partial class AnimationDebugInfo : Component
{
    Animator? animator;
    GwUI.GwBaseTextBoxScript? textBox;

    protected override void OnFirstFrame()
    {
        if (Canvas.Layers is [.., var canvas])
        {
            var box = new SceneObject("AnimationDebugInfo", canvas.Object);
            box.Add(new Text { Align = TextAlign.Left, TakesTouches = false });
            textBox = box.Add<GwUI.GwBaseTextBoxScript>();
        }
        animator = Get<Animator>();
    }

    protected override void OnFrameEnd() => textBox?.SetText(CreateInfoText());

    public string CreateInfoText()
    {
        // A missing or empty clip name ends here, before the animator is dereferenced below.
        if (MotoraUtil.GetPlayingAnimationClipName(animator) is not { Length: > 0 } clip)
            return "";
        float length = animator!.StateLength;
        // Seconds are the length times the normalized time: 2 at 0.25 gives 0.5 / 2.
        return $"Anime: {clip}\nFrame: {MotoraUtil.GetPlayingAnimationCurrentFrame(animator)} / {MotoraUtil.GetPlayingAnimationMaxFrame(animator)}\n" +
            $"Sec: {length * MotoraUtil.GetCurrentStateNormalizedTime(animator)} / {length}";
    }
}
