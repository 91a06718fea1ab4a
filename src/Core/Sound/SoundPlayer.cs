/*
 * Drives one sound source: plays a cue on it, stops or pauses it, and lowers its volume over time.
 * Begin hands over the source and clears the state; Play and Stop may then follow repeatedly.
 * FadeOut only notes a fade, and Fade must be called frame after frame to carry it on, while Pause
 * and Resume shift fadeState so that a paused fade stands still. Fade leaves the check of Valid to
 * its caller.
 */
using System.Numerics;

namespace GwSystem.GwSound;

public partial class SoundPlayerManager
{
    /// <summary>A borrowed sound source that plays cues of one sheet.</summary>
    public class SoundPlayer(SceneObject? home = null)
    {
        public enum FadeState { NoFade, FadeIn, FadeOut, FadeOutWithAutoDispose, PauseFadeIn, PauseFadeOut, PauseFadeOutWithAutoDispose }

        /// <summary>
        /// Each paused state lies this far behind its running one: 4 - 1 = 3, so FadeOut (2)
        /// becomes PauseFadeOut (5). The enum must keep both groups in the same order.
        /// </summary>
        const int ToPaused = FadeState.PauseFadeIn - FadeState.FadeIn;

        public CueSheetInfo cueSheetInfo;
        public SoundSource? player;
        public bool autoDispose;
        public int playCueId = -1;
        public float fadeBaseTime, fadeTime;
        public FadeState fadeState;

        /// <summary>What kind of sound it is to the caller, such as "statue_voice".</summary>
        public HashString userInfo;

        /// <summary>False too when its source died with the object that it hung on.</summary>
        public bool Valid => player.Exists();

        /// <summary>It has a source again, and no past.</summary>
        public void Begin(CueSheetInfo sheet, SoundSource source, bool disposes)
        {
            // The object may have served another sound before, so each field is set anew. The -1
            // in playCueId keeps a first request for cue 0 or above from looking like a repeat.
            cueSheetInfo = sheet;
            player = source;
            autoDispose = disposes;
            playCueId = -1;
            fadeBaseTime = 0;
            fadeTime = 0;
            fadeState = FadeState.NoFade;
            userInfo = default;
        }

        public void Play(CueSheet cueSheet, int cueId, string? category, int voiceLimitGroup, HashString userInfo)
        {
            if (!Valid)
                return;
            Resume();
            player!.Category = category;
            player.VoiceGroup = voiceLimitGroup;
            // An earlier fade may have left the source quiet.
            player.Volume = 1;
            player.Play(cueSheet, cueId);
            fadeState = FadeState.NoFade;
            ResetTransform();
            // After an error 0 is kept, so that the manager doesn't take the next request for this
            // cue as a repeat.
            playCueId = player.Status == SoundStatus.Error ? 0 : cueId; // its wave bank may still come
            this.userInfo = userInfo;
        }

        public void Stop()
        {
            if (Valid)
                player!.Stop();
            fadeState = FadeState.NoFade;
            ResetTransform();
            playCueId = 0;
            userInfo = default;
            Resume();
        }

        public void Pause()
        {
            if (!Valid || player!.IsPaused)
                return;
            player.IsPaused = true;
            if (fadeState is >= FadeState.FadeIn and < FadeState.PauseFadeIn)
                fadeState += ToPaused;
        }

        public void Resume()
        {
            if (!Valid || !player!.IsPaused)
                return;
            player.IsPaused = false;
            if (fadeState >= FadeState.PauseFadeIn)
                fadeState -= ToPaused;
        }

        public void ResetTransform()
        {
            if (!Valid)
                return;
            var place = player!.Object;
            // SetParentTransform may have hung it elsewhere; the local values below count from the
            // parent set here.
            place.SetParent(home);
            place.LocalPosition = Vector3.Zero;
            place.LocalRotation = Quaternion.Identity;
            place.LocalScale = Vector3.One;
        }

        public void FadeOut(float seconds, bool disposeAfter)
        {
            fadeState = disposeAfter ? FadeState.FadeOutWithAutoDispose : FadeState.FadeOut;
            // A fade asked for during a pause waits for Resume.
            if (Valid && player!.IsPaused)
                fadeState += ToPaused;
            fadeTime = seconds;
            fadeBaseTime = 0;
        }

        /// <summary>From full volume down to nothing in a straight line; then it stops.</summary>
        public void Fade(float seconds)
        {
            if (fadeState is not (FadeState.FadeOut or FadeState.FadeOutWithAutoDispose))
                return;
            fadeBaseTime += seconds;
            // With a fadeTime of 2, half a second gives 1 - 0.5 / 2 = 0.75. A fadeTime of 0 skips
            // the division and stops at the first call.
            if (fadeTime > 0 && fadeBaseTime <= fadeTime)
            {
                player!.Volume = 1 - fadeBaseTime / fadeTime;
                return;
            }
            autoDispose |= fadeState == FadeState.FadeOutWithAutoDispose;
            Stop();
        }
    }
}
