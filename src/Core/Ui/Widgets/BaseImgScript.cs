namespace GwSystem.GwUI;

/// <summary>A picture that fades in, or a gauge.</summary>
public class BaseImgScript : Component
{
    public void SetSprite(Sprite? sprite) { }

    /// <summary>Fills the gauge.</summary>
    public void SettingUpdate(double setValue, double maxValue) { }
}
