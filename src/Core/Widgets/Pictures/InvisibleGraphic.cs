namespace GwSystem.GwUI;

/// <summary>Takes touches where nothing is drawn.</summary>
public partial class InvisibleGraphic : TouchArea;
