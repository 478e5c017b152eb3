namespace Vorn.Core;

/// <summary>
/// An asset whose job is to be an identity. Its name is its id and part of stored progress, logs and analytics;
/// two assets with the same name are equal, also when scenes bring copies.
/// </summary>
public abstract class IdAsset<T> : Asset, IEquatable<T> where T : IdAsset<T>
{
    private string? _id;

    /// <summary>The name at the first read.</summary>
    public string Id => string.IsNullOrEmpty(_id) ? _id = Name : _id;

    public static bool operator ==(IdAsset<T>? a, IdAsset<T>? b) => a is null ? b is null : b is not null && a.Id == b.Id;

    public static bool operator !=(IdAsset<T>? a, IdAsset<T>? b) => !(a == b);

    public override bool Equals(object? other) => Equals(other as T);

    public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);

    public virtual bool Equals(T? other) => other is not null && Id == other.Id;
}

/// <summary>The same rules, for assets whose files are renamed by tools.</summary>
public abstract class RenameableIdAsset<T> : IdAsset<T> where T : RenameableIdAsset<T>;
