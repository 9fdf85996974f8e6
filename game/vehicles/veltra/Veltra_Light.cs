/*
 * Holds the lamp of a part that its car passes on to Lights when it registers.
 */
namespace Quarnby;

[Pending]
public sealed class Veltra_Light : Veltra_Component
{
    public LampSource? lightSource;
}
