/*
 * Numbers the sections from 0, so a section's index casts to its value.
 */
namespace Quarnby;

public enum PassportStatSection
{
    Capital = 0,
    Assets = 1,
    Lifetime = 2,
}
