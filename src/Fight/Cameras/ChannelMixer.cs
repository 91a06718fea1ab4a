/*
 * Recolours the picture with one material that Update puts into the camera's effects while a type
 * is set and the picture isn't hidden, and takes out otherwise. Set picks the steps of a type;
 * Update moves along them by the time passed and writes the mixture to the material. They share
 * steps, step, seconds and from, the mixture at which the current step begins. Set and Reset don't
 * touch the camera, so the picture follows at the next Update.
 */
using System.Numerics;
using static Qov.COLOR_CORRECTION_TYPE;

namespace Qov;

/// <summary>Changes the colours of the whole picture: time that stands still is cold, a reversal burns.</summary>
public sealed class ChannelMixer
{
    const float OffSec = 0.25f;

    /// <summary>What each colour of the picture gives to red, green and blue, and what is added to them, in percent.</summary>
    readonly record struct Mix(Vector3 Red, Vector3 Green, Vector3 Blue, Vector3 Constant)
    {
        public static Mix Plain(float red = 0, float green = 0, float blue = 0) =>
            new(new(100, 0, 0), new(0, 100, 0), new(0, 0, 100), new(red, green, blue));

        public static Mix Lerp(in Mix from, in Mix to, float way) => new(
            Vector3.Lerp(from.Red, to.Red, way), Vector3.Lerp(from.Green, to.Green, way),
            Vector3.Lerp(from.Blue, to.Blue, way), Vector3.Lerp(from.Constant, to.Constant, way));

        /// <summary>
        /// Turns the table round: the fields are sorted by the colour that gives, the shader's rows
        /// by the colour that receives. For stopFlash, _Red becomes (1, -1.5, -1).
        /// </summary>
        public void Apply(Material material)
        {
            material.Set("_Red", new Vector4(Red.X, Green.X, Blue.X, 0) / 100);
            material.Set("_Green", new Vector4(Red.Y, Green.Y, Blue.Y, 0) / 100);
            material.Set("_Blue", new Vector4(Red.Z, Green.Z, Blue.Z, 0) / 100);
            material.Set("_Constant", new Vector4(Constant, 0) / 100);
        }
    }

    /// <summary>Goes over to one mixture, and at its end becomes another at once.</summary>
    readonly record struct Step(float Seconds, Mix To, Mix End);

    static readonly Mix stopFlash = new(new(100, -100, -100), new(-150, 100, -150), new(-100, -100, 100), new(50, 100, 110));
    static readonly Mix stopTurn = new(new(-103, 120, 18), new(67, -23, -52), new(62, -27, 82), new(0, 22, 0));
    static readonly Mix stopRest = new(new(50, 25, 25), new(25, 50, 25), new(25, 25, 100), new(-5, -5, -8)); // darker, and night isn't seen
    static readonly Mix red = new(new(172, 32, -77), new(50, 100, 50), new(25, 25, 125), new(-25, -75, -25));
    static readonly Mix violet = new(new(45, 0, 120), new(5, 100, 0), new(-25, -10, 160), new(-30, -10, -5));
    static readonly Mix inverse = new(new(-200, 0, 0), new(-200, -200, -200), new(-200, -200, -200), new(175, 150, 150));
    static readonly Mix bright = new(new(200, 0, 0), new(0, 200, 0), new(0, 0, 200), new(-8, -8, -8));
    static readonly Mix reversal = new(new(150, -100, 50), new(25, -100, 200), new(-150, 200, 50), new(0, -5, -5));
    static readonly Mix negative = new(new(-100, -100, 0), new(-100, 0, -100), new(0, -100, -100), new(100, 100, 100));

    /// <summary>
    /// Most goals are plain colours with the constant of the End, so only the constant glides and
    /// the rest jumps. ON_TUWAWA slides to -25, -75, -25 in 0.25 s, then becomes red, which has the
    /// same constant. A step of 0 seconds switches at once.
    /// </summary>
    static readonly Dictionary<COLOR_CORRECTION_TYPE, Step[]> presets = new()
    {
        [ON_TIMESTOP] =
        [
            new(0.16f, Mix.Plain(50, 100, 110), stopFlash), new(0.84f, stopFlash with { Constant = new(30, 80, 90) }, stopTurn),
            new(0, stopTurn, stopRest with { Constant = stopTurn.Constant }), new(0.5f, stopRest, stopRest),
        ],
        [ON_TUWAWA] = [new(0.25f, Mix.Plain(-25, -75, -25), red)],
        [ON_YASMORTH] = [new(0.25f, Mix.Plain(-30, -10, -5), violet)],
        [ON_RUSQUAFF] = [new(0.1f, Mix.Plain(175, 150, 150), inverse)],
        [ON_DT_REVERSAL_IN] = [new(0, bright, bright)],
        [ON_DT_REVERSAL_LOOP] = [new(0, bright, bright), new(0.16f, reversal, reversal)],
        [ON_DT_REVERSAL_FINISH] = [new(0, negative, negative)],
    };

    static readonly Predicate<Material> isBlur = static effect => effect.Shader == Shader.RadialBlur;

    readonly Material material = new(Shader.ChannelMix);
    Step[] steps = [];
    int step;
    float seconds;
    Mix from = Mix.Plain();

    public ChannelMixer() => from.Apply(material); // its values are there before a fight changes them

    public COLOR_CORRECTION_TYPE Type { get; private set; }

    /// <summary>How much it dims what would glare.</summary>
    public float Softness { init => material.Set("_Soft", value); }

    /// <param name="onFinalFrm">At once as it will be in the end.</param>
    public void Set(COLOR_CORRECTION_TYPE type, bool onFinalFrm)
    {
        if (type == NON)
            return;
        Type = type == OFF && onFinalFrm ? NON : type;
        seconds = 0;
        // OFF leaves steps and from as they are: Update goes on showing from until OffSec has
        // passed.
        if (type == OFF)
            return;
        // A type without a preset, such as ON, gets no steps and shows the plain mixture.
        steps = presets.GetValueOrDefault(type, []);
        step = onFinalFrm ? steps.Length : 0;
        from = onFinalFrm && steps.Length > 0 ? steps[^1].End : Mix.Plain();
    }

    public void Reset() => Type = NON;

    public void Update(Camera camera, float deltaTime, bool isHidden)
    {
        // Time also runs while hidden, so the loop below catches up when the picture is back.
        seconds += deltaTime;
        if (Type == OFF && seconds > OffSec)
            Type = NON;
        if (Type == NON || isHidden)
        {
            camera.Effects.Remove(material);
            return;
        }
        // Several steps may end in one frame, and the rest of the time goes to the next: 0.2 s
        // into ON_TIMESTOP leaves 0.04 s for its second step. Steps of 0 seconds are used up here,
        // so the division below can't meet one.
        while (Type != OFF && step < steps.Length && seconds >= steps[step].Seconds)
        {
            seconds -= steps[step].Seconds;
            from = steps[step].End;
            step++;
        }
        bool isOnItsWay = Type != OFF && step < steps.Length;
        (isOnItsWay ? Mix.Lerp(from, steps[step].To, seconds / steps[step].Seconds) : from).Apply(material);
        if (camera.Effects.Contains(material))
            return;
        int blur = camera.Effects.FindIndex(isBlur);
        camera.Effects.Insert(blur < 0 ? camera.Effects.Count : blur, material); // what is blurred has its colours already
    }
}
