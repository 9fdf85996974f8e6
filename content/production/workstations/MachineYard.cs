namespace Quarnby.Content;

/// <summary>A machine while it is put together. All that belongs to it hangs below its node, and comes and goes with it.</summary>
internal sealed class MachineYard(WorkstationController machine, MachineMotion motion)
{
    public void Add(Prop prop, float right = 0, float ahead = 0, float turn = 0, float above = 0) =>
        prop.PutOn(machine.Node, new(right, above, ahead), turn);

    public void Turning(Model model, Vector3 axle, float turnsPerSecond) =>
        motion.parts.Add(new(Small(machine.Node, model, axle), turnsPerSecond));

    public void Shaking(Model model, Vector3 at, Vector3 stroke, float perSecond) =>
        motion.parts.Add(new(Small(machine.Node, model, at), perSecond, stroke));

    /// <summary>Shines while the machine works, by day too.</summary>
    public void Glowing(Model model, Vector3 at) => Small(machine.workingFx!, model, at).Get<ModelRenderer>()!.Glow = 1;

    /// <param name="lean">Degrees from upright toward the front.</param>
    public void GivingOff(Vector3 at, Action<ParticleEmitter> look, float lean = 0)
    {
        var outlet = new Node("Outlet", machine.Node);
        outlet.SetLocalPlace(at, Maths.FromAngles(lean, 0, 0));
        motion.emitters.Add(outlet.Add(look + (static emitter => emitter.IsEmitting = false)));
    }

    public static Node Small(Node parent, Model model, Vector3 at)
    {
        var part = RigTemplate.Part(parent, model.Name, model, at);
        part.Layer = Layers.Named("PropsSmall");
        return part;
    }
}
