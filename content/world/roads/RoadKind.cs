/*
 * Sets a road's strips, middle line, kerbs at junctions and crossings.
 */
namespace Quarnby.Content;

public enum RoadKind
{
    Main,
    Town,
    Field,
    Yard,
}
