using System.Numerics;

namespace Qov.Engine;

public enum EmitShape
{
    Point,

    /// <summary>From a ball, outwards.</summary>
    Ball,

    /// <summary>From a disc, upwards (y) within <see cref="ParticleStyle.Angle"/>.</summary>
    Cone,

    /// <summary>From a ring or disc that lies flat, outwards.</summary>
    Disc,

    /// <summary>From a box, upwards (y).</summary>
    Box,

    /// <summary>From the surface of <see cref="ParticleSystem.Figure"/>, away from it.</summary>
    Figure,
}

public enum ParticleFacing
{
    /// <summary>Always turned to the camera.</summary>
    Camera,

    /// <summary>Turned to the camera, and drawn out along its flight.</summary>
    Flight,

    /// <summary>Lies flat.</summary>
    Ground,

    /// <summary>Stands as its object does, like a picture on a wall.</summary>
    Object,
}

/// <summary>
/// What an effect of many small lights looks like. Lists of values are spread over a particle's life.
/// </summary>
[Authored]
public sealed partial class ParticleStyle : ISettled
{
    /// <summary>Seconds for which it emits, again and again if it loops.</summary>
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Seconds before the first particle.</summary>
    public float Delay { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles for each unit that the object moves, for trails.</summary>
    public float RateByWay { get; set; }

    /// <summary>Particles at once, at the start of each round.</summary>
    public int Burst { get; set; }

    /// <summary>More are never alive.</summary>
    public int Most { get; set; } = 500;

    /// <summary>Units a second that a bullet flies.</summary>
    const float Flight = 17;

    /// <summary>So many are alive at once, unless a faster move brings out more.</summary>
    internal int Usual
    {
        get
        {
            float rounds = Loops && Duration > 0 ? MathF.Ceiling(Life.Most / Duration) + 1 : 1;
            float streaming = Rate * (Loops ? Life.Most : MathF.Min(Life.Most, Duration));
            return (int)MathF.Min(Most, Burst * rounds + streaming + 1 + RateByWay * Flight * Life.Most);
        }
    }

    public Between Life { get; set; } = 1;
    public Between Speed { get; set; } = 1;

    /// <summary>How wide each is; a picture keeps its proportions.</summary>
    public Between Size { get; set; } = 0.1f;

    /// <summary>Degrees at the start.</summary>
    public Between Turn { get; set; }

    /// <summary>Degrees a second.</summary>
    public Between Spin { get; set; }

    public EmitShape Shape { get; set; }

    /// <summary>Of the ball, disc or cone's foot.</summary>
    public float Radius { get; set; } = 0.5f;

    /// <summary>Starts on the shape's surface or rim, not inside it.</summary>
    public bool FromEdge { get; set; }

    /// <summary>Half the opening of the cone, in degrees.</summary>
    public float Angle { get; set; } = 20;

    /// <summary>The size of the box; a factor for the other shapes.</summary>
    public Vector3 Extent { get; set; } = Vector3.One;

    /// <summary>Pulls down, in units a second squared; below 0 it lifts.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; }

    /// <summary>How strongly the air stirs them about.</summary>
    public float Stir { get; set; }

    /// <summary>Factors for the size.</summary>
    public float[] SizeOverLife { get; set; } = [1];

    public Color[] ColorOverLife { get; set; } = [Color.White];

    /// <summary>They keep their place in the object when it moves; otherwise they stay behind.</summary>
    public bool FollowsObject { get; set; }

    public ParticleFacing Facing { get; set; }

    /// <summary>How much longer than wide it is drawn along its flight, at rest and for each unit of speed.</summary>
    public float Length { get; set; } = 1;

    public float LengthBySpeed { get; set; }

    /// <summary>They are drawn so far nearer to the camera, before the figure in whose midst they are.</summary>
    public float Nearer { get; set; }

    /// <summary>How far their light falls on the stone around them, for systems of one or a few.</summary>
    public float Shine { get; set; }

    /// <summary>Soft round lights if there is no picture.</summary>
    public Texture? Texture { get; set; }

    public Blend Blend { get; set; } = Blend.Light;
}
