/*
 * Holds one way out of a set of states, with the conditions for taking it. The chained methods
 * collect conditions while the controller is built, and each turns its parameter's name into a
 * place in the animator's array by declaring it. Holds then tests source state, share of the clip,
 * waiting time and parameters in that order. It writes to the parameters only when it is about to
 * return true.
 */
namespace Quarnby.Engine;

/// <summary>Leads from some states to another as soon as all its conditions hold.</summary>
public sealed class AnimatorRule
{
    private readonly AnimatorController _controller;
    /// <summary>
    /// One bit for each state by its Number; a layer takes at most 64 states, so they fit.
    /// </summary>
    private readonly ulong _sources;
    private readonly List<(int Parameter, float Least, float Most, bool IsTrigger)> _conditions = [];
    private float _leastSeconds,
        _mostSeconds;

    internal AnimatorState Target { get; }
    internal float Fade { get; }
    internal bool WaitsForEnd { get; private set; }
    internal float EndShare { get; private set; } = 1;

    internal AnimatorRule(AnimatorController controller, AnimatorState target, float fade, ulong sources)
    {
        _controller = controller;
        Target = target;
        Fade = fade;
        _sources = sources;
    }

    public AnimatorRule If(string parameter) => Within(parameter, 0.5f, float.PositiveInfinity);

    public AnimatorRule Unless(string parameter) => Within(parameter, float.NegativeInfinity, 0.5f);

    public AnimatorRule Above(string parameter, float value) => Within(parameter, value, float.PositiveInfinity);

    public AnimatorRule Below(string parameter, float value) => Within(parameter, float.NegativeInfinity, value);

    /// <summary>Uses the trigger up.</summary>
    public AnimatorRule On(string trigger)
    {
        _conditions.Add((_controller.Declare(trigger), 0.5f, float.PositiveInfinity, true));
        return this;
    }

    /// <summary>Once the state has played its clip, or this share of it.</summary>
    public AnimatorRule AtEnd(float share = 1)
    {
        (WaitsForEnd, EndShare) = (true, share);
        return this;
    }

    /// <summary>After a while that is different each time.</summary>
    public AnimatorRule After(float least, float most)
    {
        (_leastSeconds, _mostSeconds) = (least, most);
        return this;
    }

    /// <summary>
    /// Both bounds are included: Above("Pace", 2) holds at exactly 2.
    /// </summary>
    private AnimatorRule Within(string parameter, float least, float most)
    {
        _conditions.Add((_controller.Declare(parameter), least, most, false));
        return this;
    }

    /// <param name="luck">0 to 1, fixed as long as the state lasts.</param>
    internal bool Holds(AnimatorState state, float seconds, float share, float luck, float[] parameters)
    {
        if ((_sources & (1ul << state.Number)) == 0)
            return false;
        if (WaitsForEnd && share < EndShare)
            return false;
        // After(2, 6) with a luck of 0.25 waits 2 + 4 * 0.25 = 3 seconds. Without After both
        // bounds are 0 and nothing is waited for.
        if (seconds < _leastSeconds + ((_mostSeconds - _leastSeconds) * luck))
            return false;
        foreach (var (parameter, least, most, _) in _conditions)
            if (parameters[parameter] < least || parameters[parameter] > most)
                return false;
        // Triggers are cleared in a second pass, because in the first a later condition could
        // still fail and the trigger would be lost without a change of state.
        foreach (var (parameter, _, _, isTrigger) in _conditions)
            if (isTrigger)
                parameters[parameter] = 0;
        return true;
    }
}
