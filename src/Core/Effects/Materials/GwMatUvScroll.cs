using System.Numerics;

namespace GwSystem.GwGraphics.GwMaterial;

/// <summary>Moves the picture of its renderer over the surface.</summary>
public partial class GwMatUvScroll : Component
{
    [Authored] float StartX, StartY;

    /// <summary>Shares of the picture in a second.</summary>
    [Authored] float SpeedX, SpeedY;

    /// <summary>Otherwise it stops when the picture has gone by once.</summary>
    [Authored] bool Loop = true;

    float loopCountX, loopCountY, playBackSpeed = 1, backupPlayBackSpeed = 1;

    public void Reset() => loopCountX = loopCountY = 0;

    public void Pause()
    {
        backupPlayBackSpeed = playBackSpeed;
        playBackSpeed = 0;
    }

    public void Resume() => playBackSpeed = backupPlayBackSpeed;

    protected override void OnFrame()
    {
        loopCountX += Clock.Delta * SpeedX * playBackSpeed;
        loopCountY += Clock.Delta * SpeedY * playBackSpeed;
        if (!Loop)
        {
            loopCountX = MathF.Min(loopCountX, 1);
            loopCountY = MathF.Min(loopCountY, 1);
        }
        Get<Renderer>()?.OwnMaterial.TextureOffset = new Vector2(StartX + loopCountX, StartY + loopCountY);
    }
}
