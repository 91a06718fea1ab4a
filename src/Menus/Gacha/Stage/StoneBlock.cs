/*
 * Builds a block of stone out of a shell of uneven pieces around a glowing core, and can crack it
 * open or blow it apart. The meshes are cut once into static fields that all blocks share, while
 * OnCreate gives each block its own scene objects and materials. Show poses the pieces for a given
 * crack, Burst starts the flight, and OnFrame carries it on until the whole object is switched
 * off. Close ends the flight and switches everything on again, but the pieces stay where they flew
 * until Show is called.
 */
using System.Numerics;

namespace Qov;

/// <summary>
/// A rough block of stone with light inside. It is made of pieces that fit each other: pushed a little apart they let the light out,
/// and in the end they fly.
/// </summary>
public partial class StoneBlock : Component, ISecret
{
    const int Across = 3, Up = 5, Deep = 3;
    const float Width = 1.16f, Height = 2.1f, Depth = 0.98f, Gravity = 12;

    /// <param name="Way">Where it flies, in metres a second.</param>
    sealed record Piece(SceneObject Item, Vector3 Middle, Vector3 Outwards, Vector3 Way, Vector3 Spin);

    static readonly Vector3 heart = new(0, Height * 0.45f, 0);
    /// <summary>
    /// The grid has 45 cells. The three in the core (x and z 1, y 1 to 3) are left out, so there
    /// are 42 pieces.
    /// </summary>
    static readonly (Mesh Mesh, Vector3 Middle)[] shapes = Cut();
    static readonly Mesh inside = new MeshBuilder().At(0, Height * 0.48f, 0).Box(new(Width * 0.8f, Height * 0.84f, Depth * 0.78f))
        .Build("light");

    readonly List<Piece> pieces = [];
    readonly Material stone = Stone.Marble(Color.Clear), light = new(Shader.Plain);
    MeshRenderer core = null!;
    /// <summary>
    /// Seconds since the burst. Below zero nothing flies, and the pieces stay where Show has put
    /// them.
    /// </summary>
    float flying = -1;

    protected override void OnCreate()
    {
        stone.Color = Color.Parse("#6C7186");
        core = new SceneObject("light", Object).Add<MeshRenderer>();
        core.Mesh = inside;
        core.Material = light;
        // The seed is fixed, so each block bursts in the same way. The order of the calls to Next
        // is part of that: another draw in between changes all the flights after it.
        var chance = new System.Random(7);
        foreach (var (mesh, middle) in shapes)
        {
            var renderer = new SceneObject(mesh.Name, Object).Add<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.Material = stone;
            renderer.CastsShadow = true;
            var outwards = Vector3.Normalize(middle - heart);
            // nothing flies between the player and the statue
            var aside = new Vector3(MathF.Sign(outwards.X) * 1.6f, 1.2f + 1.6f * Next(), 0);
            // A piece leaves its place at 3.4 to 6.6 metres a second, with the part along Z cut to
            // a fifth, and is then thrown aside and upwards as well.
            pieces.Add(new(renderer.Object, middle, outwards, outwards * new Vector3(1, 1, 0.2f) * (3.4f + 3.2f * Next()) + aside,
                new Vector3(Next() - 0.5f, Next() - 0.5f, Next() - 0.5f) * 14));
        }

        float Next() => (float)chance.NextDouble();
    }

    public void Close()
    {
        flying = -1;
        Object.Active = true;
        core.Object.Active = true;
    }

    public void Show(float crack, Color glow)
    {
        // The core reaches its full colour at a crack of 0.625, well before the end, while the gap
        // grows with the square: half a crack moves a piece by only 0.055 * 0.25, about 14
        // millimetres.
        stone.Set("_GlowColor", glow.WithAlpha(crack * 1.1f));
        light.Color = Color.Lerp(new Color(0.02f, 0.02f, 0.03f), Color.Lerp(glow, Color.White, 0.25f), Math.Min(1, crack * 1.6f));
        float apart = crack * crack;
        foreach (var piece in pieces)
            Place(piece, piece.Outwards * (0.055f * apart), piece.Spin * (0.004f * apart));
    }

    public void Burst()
    {
        flying = 0;
        core.Object.Active = false;
    }

    protected override void OnFrame()
    {
        if (flying < 0)
            return;
        flying += Clock.Delta;
        foreach (var piece in pieces)
            Place(piece, piece.Way * flying - new Vector3(0, Gravity / 2 * flying * flying, 0), piece.Spin * flying);
        // By now gravity alone has pulled the pieces down by 6 * 1.2 * 1.2, about 8.6 metres.
        // Close has to switch the object on again before the next use.
        Object.Active = flying < 1.2f;
    }

    /// <summary>
    /// The grain of the stone runs on from piece to piece: each is modelled where it sits, and turned about its own middle.
    /// </summary>
    static void Place(Piece piece, Vector3 move, Vector3 turn)
    {
        var rotation = Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
        piece.Item.LocalRotation = rotation;
        // The corners of a mesh are measured from the foot of the block, so a rotation alone would
        // swing the piece around that foot. Taking away the turned middle and adding the unturned
        // one keeps the middle at Middle + move. Without a turn, only the move is left.
        piece.Item.LocalPosition = piece.Middle + move - Vector3.Transform(piece.Middle, rotation);
    }

    /// <summary>A grid whose corners have been pushed about. Neighbours share them, so no light gets through.</summary>
    static (Mesh, Vector3)[] Cut()
    {
        var chance = new System.Random(42);
        var corners = new Vector3[Across + 1, Up + 1, Deep + 1];
        for (int x = 0; x <= Across; x++)
            for (int y = 0; y <= Up; y++)
                for (int z = 0; z <= Deep; z++)
                {
                    // From the full width at the foot down to 0.84 of it at the top.
                    float narrow = 1 - 0.16f * y / Up;
                    corners[x, y, z] = new(
                        ((float)x / Across - 0.5f) * Width * narrow + Push(0.13f),
                        (float)y / Up * Height + (y == 0 ? 0 : Push(0.17f)),
                        ((float)z / Deep - 0.5f) * Depth * narrow + Push(0.13f));
                }
        List<(Mesh, Vector3)> made = [];
        for (int x = 0; x < Across; x++)
            for (int y = 0; y < Up; y++)
                for (int z = 0; z < Deep; z++)
                    if (x is 0 or Across - 1 || y is 0 or Up - 1 || z is 0 or Deep - 1)
                        made.Add(Piece8(corners, x, y, z));
        return [.. made];

        float Push(float most) => ((float)chance.NextDouble() - 0.5f) * most;
    }

    static (Mesh, Vector3) Piece8(Vector3[,,] corners, int x, int y, int z)
    {
        Vector3 At(int i, int j, int k) => corners[x + i, y + j, z + k];
        // The first four corners are the side at low z, the last four the one at high z. The quads
        // below all run the same way round as seen from outside; a new one must do so too, or it
        // faces inwards.
        Vector3[] p = [At(0, 0, 0), At(0, 1, 0), At(1, 1, 0), At(1, 0, 0), At(0, 0, 1), At(0, 1, 1), At(1, 1, 1), At(1, 0, 1)];
        var builder = new MeshBuilder();
        foreach (var (a, b, c, d) in ((int, int, int, int)[])[(0, 1, 2, 3), (7, 6, 5, 4), (4, 5, 1, 0), (3, 2, 6, 7), (1, 5, 6, 2),
            (4, 0, 3, 7)])
            builder.Quad(p[a], p[b], p[c], p[d]);
        return (builder.Build($"stone{x}{y}{z}", crease: 1), p.Aggregate(Vector3.Add) / 8);
    }
}
