using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// A program on its way through the driver's compiler. Drivers work at several at once as long as nobody asks for a result, so
/// start all before the first is used.
/// </summary>
internal sealed class ShaderCode : IDisposable
{
    private readonly string _name;
    private readonly List<uint> _shaders = [];
    private readonly uint _id = Gpu.GL.CreateProgram();
    private bool _isChecked,
        _isGone;

    public ShaderCode(string name, params ReadOnlySpan<(ShaderType Type, string Source)> shaders)
    {
        _name = name;
        var gl = Gpu.GL;
        foreach (var (type, source) in shaders)
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, source);
            gl.CompileShader(shader);
            gl.AttachShader(_id, shader);
            _shaders.Add(shader);
        }
        gl.LinkProgram(_id);
    }

    /// <summary>Waits for the compiler. 0 once it was given back.</summary>
    public uint Id
    {
        get
        {
            if (!_isChecked)
                Check();
            return _isGone ? 0 : _id;
        }
    }

    public void Dispose()
    {
        if (!_isGone)
            Gpu.GL.DeleteProgram(_id);
        _isGone = true;
    }

    private void Check()
    {
        var gl = Gpu.GL;
        if (gl.GetProgram(_id, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException(
                $"{_name}: {string.Concat(_shaders.Select(gl.GetShaderInfoLog))}{gl.GetProgramInfoLog(_id)}"
            );
        foreach (var shader in _shaders)
            gl.DeleteShader(shader);
        _isChecked = true;
    }
}
