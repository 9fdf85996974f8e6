namespace Quarnby;

/// <summary>The dents of one vehicle, in its own space. The first <see cref="count"/> entries are in use.</summary>
public sealed class DentState
{
    /// <summary>Centre, and radius in w.</summary>
    public readonly Vector4[] posRadius = new Vector4[VehicleDamageManager.MaxDents];

    /// <summary>The way the sheet was pushed, and depth in w.</summary>
    public readonly Vector4[] dirDepth = new Vector4[VehicleDamageManager.MaxDents];
    public int count;
}
