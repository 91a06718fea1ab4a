using System.Numerics;

namespace Qov;

/// <summary>
/// From where to where the camera goes, what happens when it begins, and how room and statue are at its end. Places are seen from the
/// statue's feet, and as far as for somebody of usual height.
/// </summary>
[Authored]
public partial class FilmShot
{
    public string name = "";
    public float seconds = 2;
    public Vector3 from = new(0, 1.2f, -4), to = new(0, 1.2f, -4), look = new(0, 1, 0), lookTo = new(0, 1, 0);
    public float fov = 30, fovTo = 30, shake = 0;

    /// <summary>So long it takes until everything is as it is at the end.</summary>
    public float settles = 1;

    /// <summary>How bright the room is, and the warm light before the statue.</summary>
    public float room = 1, light = 1;

    /// <summary>Up to which height the old surface has fallen, from 0 to <see cref="FilmActor.Bare"/>.</summary>
    public float bare = FilmActor.Bare;

    /// <summary>How much light breaks through what is left of it.</summary>
    public float seams = 0;

    /// <summary>The statue breathes in, as if for the first time.</summary>
    public bool breath = false;

    /// <summary>Their names, at the statue's feet. One that ends in "_" is that of the statue's type.</summary>
    public string effects = "";

    public SoundCueSheet.sysresi sound = SoundCueSheet.sysresi.NOTUSE;
}
