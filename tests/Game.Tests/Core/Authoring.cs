namespace Vorn.Core.Tests;

/// <summary>Fills fields as content would, for things that a test puts together itself.</summary>
public static class Authoring
{
    public static T Author<T>(this T owner, params ReadOnlySpan<(string Field, object? Value)> values) where T : notnull
    {
        foreach (var (field, value) in values)
            AuthoredMember.Of(owner.GetType()).First(member => member.Name == field).Set(owner, value);
        return owner;
    }
}
