namespace Quarnby.Engine;

// What the game tells it. Names that the controller doesn't know are passed over, so that one piece of code can drive
// people and dogs alike.
public sealed partial class Animator
{
    private float[] _parameters = [];
    private AnimatorController? _parametersOf;

    public bool Has(string parameter) => _controller?.Has(parameter) ?? false;

    public void SetBool(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    public bool GetBool(string parameter) => GetFloat(parameter) > 0.5f;

    /// <summary>Stays set until a rule uses it up.</summary>
    public void SetTrigger(string parameter) => SetFloat(parameter, 1);

    public void SetFloat(string parameter, float value)
    {
        if (PlaceOf(parameter) is >= 0 and var place)
            _parameters[place] = value;
    }

    public float GetFloat(string parameter) => PlaceOf(parameter) is >= 0 and var place ? _parameters[place] : 0;

    /// <summary>Number of the layer, or −1.</summary>
    public int FindLayer(string name) => _controller?.FindLayer(name) ?? -1;

    public bool HasState(int layer, string state) => StateIn(layer, state) is not null;

    /// <summary>The state that the layer is in or going over to.</summary>
    public string StateOf(int layer) => IsLayer(layer) ? _layers[layer].State.Name : "";

    /// <summary>How often the state's clip has played, with the share of the present round behind the point.</summary>
    public float ShareOf(int layer) => IsLayer(layer) ? _layers[layer].Share : 0;

    public bool IsChanging(int layer) => IsLayer(layer) && _layers[layer].IsChanging;

    /// <summary>Goes over to a state within some seconds, whatever the rules say. False when there is none of this name.</summary>
    /// <param name="at">Share of its clip to start at.</param>
    public bool Play(int layer, string state, float fade = 0, float at = 0)
    {
        if (StateIn(layer, state) is not { } found)
            return false;
        _layers[layer].Begin(found, fade, at);
        return true;
    }

    private bool IsLayer(int layer) => layer >= 0 && layer < _layers.Length;

    private AnimatorState? StateIn(int layer, string state) => IsLayer(layer) ? _controller!.Layers[layer].Find(state) : null;

    private int PlaceOf(string parameter)
    {
        if (_controller is not { } controller)
            return -1;
        if (_parametersOf != controller)
            AdoptParameters(controller);
        return controller.Find(parameter);
    }

    /// <summary>What is known under the same name keeps its value.</summary>
    private void AdoptParameters(AnimatorController controller)
    {
        if (_parametersOf == controller && _parameters.Length == controller.FirstValues.Count)
            return;
        float[] values = [.. controller.FirstValues];
        foreach (var name in controller.Parameters)
            if (_parametersOf?.Find(name) is >= 0 and var before && before < _parameters.Length)
                values[controller.Find(name)] = _parameters[before];
        (_parameters, _parametersOf) = (values, controller);
    }
}
