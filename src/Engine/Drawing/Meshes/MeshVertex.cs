using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>One corner of a mesh, as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    /// <summary>A packed <see cref="MeshPaint"/>.</summary>
    public uint Paint;
    /// <summary>Share of the sky that is seen from here: 1 in the open.</summary>
    public float Openness;
    /// <summary>Light of the street lamps that arrives here at night.</summary>
    public float LampLight;
}
