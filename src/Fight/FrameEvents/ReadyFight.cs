using System.Reflection;
using System.Runtime.CompilerServices;
using GwSystem.GwFrameWork;
using GwSystem.GwGraphics;
using GwSystem.GwSound;
using GwSystem.GwTool;

namespace Qov;

/// <summary>Before a fight: whatever is seen and heard in it is made now, so that no frame of it takes memory for that.</summary>
public static class ReadyFight
{
    /// <summary>Of all who fight, so many may show the same at once; of one kind, so many do the same.</summary>
    const int Fighters = 12, Alike = 4;

    const int Timelines = 48, Sounds = 72;

    static readonly HashSet<string> effects = [];

    /// <summary>Call it when everybody is loaded who may come.</summary>
    /// <param name="battle">What it is written in.</param>
    public static void Prepare(Assembly battle)
    {
        StaticFields.Prepare(typeof(ReadyFight).Assembly);
        StaticFields.Prepare(battle);
        RuntimeHelpers.RunClassConstructor(typeof(Wipe).TypeHandle);
        PrepareEffects();
        PrepareQuestions();
        (CameraManagerProxy.CurrentManager?.GetScreenCameraComponent() ?? Camera.Main)?.Object.Expect(Fighters); // effects hang on it
        SoundPlayerManager.Instance.Prepare(Sounds);
        FrameEventManager.Instance.Prepare(Timelines);
        ManagementSlotController.Prepare<ManagementSlotEffect>(Timelines);
        ManagementSlotController.Prepare<ManagementSlotFrameEvent>(Timelines);
        ManagementSlotController.Prepare<ManagementSlotSound>(Sounds);
        ManagementSlotController.Prepare<ManagementSlotRadialBlur>(Fighters);
        foreach (var scene in Scenes.All)
            foreach (var screen in scene.Roots)
                screen.GetAll<Animator>().ForEach(static animator => animator.Prepare());
    }

    /// <summary>How two things of a kind are compared is made when it is first asked.</summary>
    static void PrepareQuestions()
    {
        Compare<(DamageRactionTableType, AttackReactionType, HitReceiver.Status)>();
        Compare<ManagementSlot>();
        Compare<HitEffectType>();
        Compare<ExHitEffectType>();
        Compare<COLOR_CORRECTION_TYPE>();
    }

    public static void Compare<T>() => EqualityComparer<T>.Default.Equals(default, default);

    /// <summary>After the fight: nobody else needs so many effects, nor the pictures of those that weren't seen.</summary>
    public static void Clear()
    {
        foreach (string effect in effects)
            EffectManager.Instance?.Spare(effect);
        effects.Clear();
        Texture.DropUnseen();
    }

    /// <summary>As many copies of each effect as those who are loaded, and the timelines of all, may play side by side.</summary>
    static void PrepareEffects()
    {
        var most = new Dictionary<string, (int copies, int atOnce)>();
        foreach (var (path, clips) in FrameEventManager.Instance.Loaded)
        {
            int users = path.Contains("/timeline/", StringComparison.Ordinal) ? Fighters : Alike;
            foreach (var (effect, count) in clips.SelectMany(EffectsOf).GroupBy(static found => found.Key,
                static (effect, found) => (effect, found.Max(static clip => clip.Value))))
            {
                var (copies, atOnce) = most.GetValueOrDefault(effect);
                atOnce = Math.Max(atOnce, count);
                most[effect] = (Math.Min(copies + count * users, atOnce * Fighters), atOnce);
            }
        }
        foreach (var (effect, (copies, _)) in most)
        {
            EffectManager.Instance.Prepare(effect, copies);
            effects.Add(effect);
        }
    }

    /// <summary>How many of each of its effects a clip shows at once. In a loop the next ones begin before the last have faded.</summary>
    static IEnumerable<KeyValuePair<string, int>> EffectsOf(FrameEventData clip) =>
        clip.Keys.OfType<FrameEventKeyEFCTData>().Where(static key => key.action is EffectAction.Play or EffectAction.PlayOnMesh)
            .AggregateBy(static key => key.effectId, 0, static (count, key) => count + (key.invokeEveryLoop ? 2 : 1));
}
