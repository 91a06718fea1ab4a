/*
 * Draws a small scene into a picture and reads single pixels to see which things a colour
 * correction changes. A grey room and pillar are set up with green fighters, and the colours at
 * five places are compared before, during and after the correction. The managers must exist before
 * the camera is opened and fighters enter, and each look steps the game once, so that changes made
 * since the last one are in the picture.
 */
namespace Qov.Tests;

public class BattleColourTests(WindowFixture fixture)
{
    /// <summary>The rush turns the room red; who fights there keeps his colours, and walls still hide him.</summary>
    [Fact]
    public void Who_fights_keeps_his_colours_while_the_picture_is_coloured() => fixture.Run(window =>
    {
        Game.Start(stepped: true);
        foreach (var create in new Action[] { () => SaveDataManager.CreateInstance(), () => PauseManager.CreateInstance(),
            () => BattleManager.CreateInstance(), () => GameObjectManager.CreateInstance(), () => CameraManager.CreateInstance() })
            create();
        var cameras = CameraManager.Instance;
        cameras.Open();
        var renderer = new SceneRenderer(window.Graphics);
        Box("room", new(0, 0, 9), new(20, 20, 1), new(0.5f, 0.5f, 0.5f));
        // Stands nearer to the camera than the fighters and covers the place at x = 3, so a
        // fighter drawn over the walls would show there as green.
        Box("pillar", new(2, 0, 4), new(1, 9, 1), new(0.5f, 0.5f, 0.5f));
        Enter(CharacterSide.Player, -1);
        Enter(CharacterSide.Enemy, 1);
        Enter(CharacterSide.Enemy, 3); // behind the pillar

        // Half of full brightness is 80 in hexadecimal, so (0, 0.5, 0) reads 008000 and the grey
        // walls 808080.
        const string Green = "008000", Gray = "808080";
        Assert.Equal($"{Gray} {Green} {Gray} {Green} {Gray}", Seen());
        cameras.SetColorCorrectionCurvesType(COLOR_CORRECTION_TYPE.ON_TUWAWA, onFinalFrm: true);
        // The first six digits are the place at x = -3, where nobody stands yet, so this is the
        // colour of the bare wall.
        string red = Seen()[..6];
        Assert.NotEqual(Gray, red);
        Enter(CharacterSide.Enemy, -3); // he comes while it is red
        // Places from left to right: the newcomer, the player, the wall, an enemy, the pillar.
        // Only wall and pillar have turned red.
        Assert.Equal($"{Green} {Green} {red} {Green} {red}", Seen());
        cameras.SetColorCorrectionCurvesType(COLOR_CORRECTION_TYPE.OFF, onFinalFrm: true);
        Assert.Equal($"{Green} {Green} {Gray} {Green} {Gray}", Seen());
        cameras.Close();

        string Seen()
        {
            // Step, end of frame, picture, in this order: the camera has to finish the frame
            // before it is drawn and before places are converted.
            Game.Step();
            cameras.OnFrameEnd();
            var picture = ImageFile.Decode(renderer.TakePicture());
            var camera = cameras.CameraObject!.Get<Camera>()!;
            return string.Join(' ', new[] { -3, -1, 0, 1, 3 }.Select(x =>
            {
                var at = camera.ToPicture(new(x, 0, 6));
                // Places in the picture count upwards while its rows count downwards, hence the
                // subtraction. A pixel has four bytes, of which the first three are read.
                return Convert.ToHexString(picture.Pixels, (((int)(Picture.Height - at.Y) * picture.Width) + (int)at.X) * 4, 3);
            }));
        }

        static void Enter(CharacterSide side, float x)
        {
            var fighter = new SceneObject("fighter") { Position = new(x, 0, 6) }.Add<CharacterObject>();
            fighter.SetCharacterId("figure");
            // The visible body is a child of the fighter and is there before he joins his side.
            Box("figure", default, new(0.6f), new(0, 0.5f, 0), fighter.Object);
            fighter.JoinSide(side);
        }

        static void Box(string name, Vector3 place, Vector3 size, Color color, SceneObject? parent = null)
        {
            var box = new SceneObject(name, parent) { LocalPosition = place }.Add<MeshRenderer>();
            box.Mesh = new MeshBuilder().Box(size).Build(name);
            box.Material = new Material(Shader.Plain) { Color = color };
        }
    });
}
