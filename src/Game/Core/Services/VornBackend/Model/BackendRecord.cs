using System.Text;

namespace Vorn.Core.VornBackend.Generated.Model;

/// <summary>What all records of the service's description have in common: every field may be absent, and absent ones are never sent.</summary>
public abstract class BackendRecord
{
    /// <summary>Fields that the text form leaves out, passwords above all.</summary>
    protected virtual string[] Unlisted => [];

    public string ToJson() => Json.Write(this, omitNulls: true, indented: true);

    public override string ToString()
    {
        var text = new StringBuilder($"class {GetType().Name} {{\n");
        foreach (var property in GetType().GetProperties())
            if (!Unlisted.Contains(property.Name))
                text.Append($"  {property.Name}: {property.GetValue(this)}\n");
        return text.Append("}\n").ToString();
    }
}
