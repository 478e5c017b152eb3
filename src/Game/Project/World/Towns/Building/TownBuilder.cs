/*
 * Turns a town plan into a finished site in three stages: Raise adds the geometry, Light bakes it,
 * and snow is laid last where the plan has it. Raise goes through the plan's lists one after
 * another and hands each entry to the class that builds its kind. The stages share only the
 * TownSite, so Light must come after everything that adds occluders, lamps or glows.
 */
namespace Vorn.Project;

/// <summary>Builds all that a town's lists name, and bakes the light.</summary>
internal static class TownBuilder
{
    public static TownSite Build(TownPlan plan)
    {
        var site = Raise(plan);
        Light(site);
        if (plan.HasSnow)
            TownWinter.LetItSnow(site);
        return site;
    }

    internal static TownSite Raise(TownPlan plan)
    {
        var site = new TownSite(plan);
        TownHorizon.Hills(site);
        TownHorizon.Sea(site.Water, plan);
        site.AddMoving("Clouds", new(Spin: new(0, 0.12f, 0)), TownHorizon.Clouds);
        if (plan.Sea is { } sea)
        {
            // Gulls circle above the spawn point, 19 over the sea, while the regatta turns about
            // the origin.
            site.AddMoving("Gulls", new(Spin: new(0, -16, 0), Bob: 0.6f), TownHorizon.Gulls, plan.Spawn.At with { Y = sea + 19 });
            site.AddMoving("Regatta", new(Spin: new(0, 0.9f, 0), Bob: 0.15f), TownHorizon.Regatta, new(0, sea, 0));
        }
        // Counts visible houses in plan order, from 1. Adding one early in the list renumbers
        // those after it.
        var houses = 0;
        foreach (var solid in plan.Solids)
            if (!solid.IsHidden)
                Build(site, solid, ref houses);
        // With snow, a track is first offered to Slide; the street version is built only if that
        // returns false.
        foreach (var track in plan.Tracks)
            if (!plan.HasSnow || !TownWinter.Slide(site, track))
                TownStreet.Track(site, track);
        foreach (var line in plan.Paint)
            TownFloors.PaintLine(site, line);
        // Snow turns every line into lanterns, whatever its kind; the plan keeps its own entry.
        foreach (var line in plan.Lines)
            TownLines.Build(site, plan.HasSnow ? line with { Kind = "lanterns" } : line);
        TownDecor.Build(site);
        foreach (var tree in plan.Trees)
            if (plan.HasSnow)
                TownWinter.Fir(site, tree);
            else
                TownStreet.Tree(site, tree);
        for (var i = 0; i < plan.Lamps.Count; i++)
            TownStreet.Lamp(site, plan.Lamps[i], looksWest: i % 2 == 1);
        foreach (var (kind, spot) in plan.Props)
            using (site.Facing(spot.Side, spot.At))
                TownProps.Build(site, kind, spot.At);
        foreach (var place in plan.Places)
            TownPlaces.Build(site, place);
        return site;
    }

    internal static void Light(TownSite site)
    {
        List<Vector3> lamps = [.. site.Lamps, .. site.Glows];
        // Body's occluders are copied before any bake so that its walls also shade the other three
        // meshes. Calling this twice would add them twice.
        site.Detail.Occluders.AddRange(site.Body.Occluders);
        site.Water.Occluders.AddRange(site.Body.Occluders);
        site.Cloth.Occluders.AddRange(site.Body.Occluders);
        LightBaker.Bake(site.Body, lamps);
        LightBaker.Bake(site.Water, lamps);
        LightBaker.Bake(site.Detail, lamps, rays: 12);
        LightBaker.Bake(site.Cloth, lamps, rays: 8);
    }

    internal static void Build(TownSite site, TownSolid solid, ref int houses)
    {
        switch (solid.Kind)
        {
            case "floor": TownFloors.Floor(site, solid); break;
            case "ramp" or "stair": TownFloors.Ramp(site, solid); break;
            case "spiral": TownFloors.Spiral(site, solid); break;
            case "house": TownHouses.Build(site, solid, ++houses); break;
            // Kinds not named above end up here too, so a misspelt kind raises no error in this
            // switch.
            default: TownShapes.Build(site, solid); break;
        }
    }
}
