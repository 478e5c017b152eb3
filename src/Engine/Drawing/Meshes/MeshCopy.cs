using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>What tells one copy of a mesh from the next when all are drawn at once.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct MeshCopy
{
    /// <summary>Vectors of four numbers, as the shader counts them.</summary>
    public const int Parts = 6;

    /// <summary>The placement, column by column.</summary>
    public Vector4 X, Y, Z;
    /// <summary>Multiplies the mesh's colours; alpha fades.</summary>
    public Color Tint;
    /// <summary>Direction to the nearest street lamp and its strength here.</summary>
    public Vector4 Lamp;
    /// <summary>Light on the edges, own glow, openness to the sky.</summary>
    public Vector4 Shine;

    public Matrix4x4 Place
    {
        set
        {
            X = new(value.M11, value.M21, value.M31, value.M41);
            Y = new(value.M12, value.M22, value.M32, value.M42);
            Z = new(value.M13, value.M23, value.M33, value.M43);
        }
    }
}
