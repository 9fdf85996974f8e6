using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

/// <summary>
/// Light by direction: nine numbers for red, nine for green, nine for blue. They weigh 1, y, z, x, xy, yz, 3z² − 1, xz and
/// x² − y² of a normal.
/// </summary>
[InlineArray(27)]
public struct Harmonics
{
    private float _first;

    public void Set(int term, Vector3 color)
    {
        this[term] = color.X;
        this[9 + term] = color.Y;
        this[18 + term] = color.Z;
    }
}
