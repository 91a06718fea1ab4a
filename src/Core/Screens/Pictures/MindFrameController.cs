/*
 * Hangs a square picture in a four-railed frame, with one child object for the rim and one for the
 * picture. MindFramePoolManager adds the component, calls Setup and ChangeShowRarity, then
 * SetPicture once loading ends or there is nothing to load. All frames share both meshes, so their
 * looks differ only through materials and whether the picture's object is active.
 */
using System.Numerics;
using static Qov.MindFramePoolManager;

namespace Qov;

/// <summary>A mind as it hangs in a room: a memory in a frame.</summary>
public partial class MindFrameController : Component
{
    /// <summary>
    /// The outer edge lies 0.66 + 0.08 = 0.74 from the middle, so with the middle at Height the
    /// lower edge rests at y = 0.
    /// </summary>
    const float Half = 0.66f, Rim = 0.08f, Depth = 0.05f;

    /// <summary>Of its middle over its foot.</summary>
    public const float Height = Half + Rim;

    static readonly Mesh picture = Picture(), frame = Frame();

    MeshRenderer memory = null!, rim = null!;
    MindFrameType type;
    MindPlace place;
    int mindId;

    protected override void OnCreate()
    {
        rim = new SceneObject("frame", Object).Add<MeshRenderer>();
        rim.Mesh = frame;
        rim.CastsShadow = true;
        memory = new SceneObject("memory", Object).Add<MeshRenderer>();
        memory.Mesh = picture;
        // Must be set before SetPicture, which writes into it.
        memory.Material = new Material(Shader.Plain);
        ChangeShowRarity((int)StatueRare.Rare_SSR);
        SetPicture(null);
    }

    public bool IsContainObject(MindFrameType type, MindPlace place) => this.type == type && this.place == place;

    public bool IsContainMindTexture(int mindId) => this.mindId == mindId;

    /// <summary>Bronze, marble, and gold for the rarest.</summary>
    public void ChangeShowRarity(int rarity)
    {
        rim.Material = (StatueRare)rarity switch
        {
            <= StatueRare.Rare_R => Stone.Bronze(Color.Clear),
            StatueRare.Rare_SR => Stone.Marble(Color.Clear),
            _ => Stone.Gold(Color.Clear),
        };
        rim.Material.Set("_Gloss", rim.Material.GetVector("_Gloss") * new Vector4(0.5f, 1.4f, 1, 1)); // old and a little dull
    }

    /// <summary>Without a picture the frame is empty.</summary>
    public void SetPicture(Texture? texture, int mindId = 0)
    {
        // Kept even without a texture: after a failed load IsContainMindTexture still answers true
        // for that id.
        this.mindId = mindId;
        memory.Material!.Texture = texture;
        memory.Object.Active = texture is not null;
    }

    internal void Setup(MindFrameType type, MindPlace place)
    {
        this.type = type;
        this.place = place;
    }

    static Mesh Picture()
    {
        var builder = new MeshBuilder().At(0, Height, 0);
        builder.Quad(new(-Half, -Half, 0), new(-Half, Half, 0), new(Half, Half, 0), new(Half, -Half, 0));
        return builder.Build("memory");
    }

    /// <summary>Four mitred rails, deeper at the outside, and a back.</summary>
    static Mesh Frame()
    {
        var builder = new MeshBuilder();
        for (int side = 0; side < 4; side++)
        {
            // The rotation applies first, then the lift; the other way round the rails would swing
            // about the foot.
            builder.Place = Matrix4x4.CreateRotationZ(side * MathF.PI / 2) * Matrix4x4.CreateTranslation(0, Height, 0);
            float outer = Half + Rim;
            // The inner edge stands 0.005 in front of the picture at z = 0 and the outer one 0.05,
            // so each rail slopes inwards to the picture.
            Vector3 a = new(-Half, Half, -0.005f), b = new(Half, Half, -0.005f), c = new(outer, outer, -Depth),
                d = new(-outer, outer, -Depth);
            builder.Quad(a, d, c, b);
            builder.Quad(d, d with { Z = Depth }, c with { Z = Depth }, c);
        }
        float back = Half + Rim;
        builder.Tint = Color.Parse("#4A4440"); // old wood
        // The corners run opposite to the picture's, so this quad faces backwards.
        builder.At(0, Height, 0).Quad(new(back, -back, Depth), new(back, back, Depth), new(-back, back, Depth), new(-back, -back, Depth));
        builder.Tint = Color.Parse("#A89880");
        builder.At(0, Height, Depth + 0.012f).Box(new(0.1f, 2 * Half, 0.024f)).Box(new(2 * Half, 0.1f, 0.02f)); // what holds it together
        return builder.Build("mindFrame");
    }
}
