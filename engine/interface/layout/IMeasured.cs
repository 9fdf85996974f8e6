namespace Quarnby.Engine;

/// <summary>A component that knows how much room it needs. Widths are settled before heights are asked for.</summary>
internal interface IMeasured
{
    /// <summary>Axis 0 is the width, 1 the height. Negative: no opinion.</summary>
    float Measure(int axis);
}
