using System.Collections;

namespace Vorn.Core;

/// <summary>Hosts the routines of plain classes that own no component.</summary>
public sealed class RoutineRunner : Component
{
    public static Routine BeginRoutine(IEnumerator routine) => GetInstance().Start(routine);

    public static void EndRoutine(Routine? routine) => GetInstance().Stop(routine);

    private static RoutineRunner GetInstance() => SystemHost.GetOrMake<RoutineRunner>();
}
