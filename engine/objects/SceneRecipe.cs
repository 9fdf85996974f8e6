namespace Quarnby.Engine;

/// <summary>How a scene of the game is made. Each class of this kind with a plain constructor is found by itself.</summary>
public abstract class SceneRecipe
{
    public abstract string Name { get; }

    /// <summary>Heavy work that touches no scene, such as baking models. Runs beside the game when the load is asynchronous.</summary>
    public virtual void Prepare(IProgress<float> progress) { }

    /// <summary>Fills the scene. Nothing wakes until it returns.</summary>
    public abstract void Build(Scene scene);
}
