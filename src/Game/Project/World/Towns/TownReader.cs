/*
 * Turns the text lists of a town into a TownPlan. Read makes one reader, ReadTown counts the
 * lines, ReadLine strips remarks and splits repeats, and ReadWord or ReadPlace puts the result
 * into the shared plan. Another town's lines can be drawn in by "like" and land in the same plan.
 * Order within the lists matters: floors and ramps use the base read so far, and arcs, coins along
 * rails and "lights all" look up what stands above them. The parsing helpers throw on bad text,
 * and ReadTown turns that into an error with file and line.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>
/// Reads the lists of a town. Each line begins with a word that says what it is, " ; " repeats that word,
/// "#" begins a remark, and lines between bars are rows of the table of places.
/// </summary>
internal sealed class TownReader
{
    /// <summary>What the table of places may name. Goons and cleaners are only noted there; their groups lay out where they go.</summary>
    private static readonly string[] Kinds =
    [
        "arm", "board", "bomb", "can", "cleaner", "crate", "door", "drop", "ferry", "food", "gate", "gear", "goon", "heap", "home", "lever", "lift", "look", "npc", "pad",
        "people", "power", "quiz", "race", "race-giver", "reader", "seat", "spin", "taste", "trip", "unlock", "vessel", "wall", "wind", "zone",
    ];

    /// <summary>What a block, a house or a drum may be besides: "flush,shop".</summary>
    private static readonly string[] Extras = ["book", "bright", "bus", "cabin", "flush", "funnel", "gable", "glass", "hull", "lit", "shed", "shop", "soft", "win", "words"];

    /// <summary>
    /// One plan for the town and those it is like, so later lines see and override what earlier
    /// ones set.
    /// </summary>
    private readonly TownPlan _plan;

    /// <summary>Where the other towns are.</summary>
    private readonly string _folder;

    /// <summary>Those whose lines count here, its own among them.</summary>
    private readonly HashSet<string> _towns = [];
    /// <summary>
    /// With _line the place being read now. Errors and table rows carry both, solids just the line.
    /// </summary>
    private string _file = "";
    private int _line;

    private TownReader(string name, string folder) => (_plan, _folder) = (new() { Name = name }, folder);

    /// <summary>
    /// With an empty folder a "like" line is looked up relative to the working directory.
    /// </summary>
    public static TownPlan Read(string name, IEnumerable<string> lines, string folder = "")
    {
        var reader = new TownReader(name, folder);
        reader.ReadTown(name, lines);
        return reader._plan;
    }

    /// <summary>
    /// Runs again inside itself when a line says "like", by way of ReadLike.
    /// </summary>
    private void ReadTown(string name, IEnumerable<string> lines)
    {
        // Names stay in the set after their lines are read. That ends a circle of towns that are
        // like each other and also refuses a town named twice. It is thrown before the place
        // changes, so the error points at the "like" line.
        if (!_towns.Add(name))
            throw new FormatException($"the lines of {name} count here already.");
        // Kept so that after a "like" the outer town goes on counting at its own line.
        var before = (_file, _line);
        (_file, _line) = ($"towns/{name}.town", 0);
        foreach (var raw in lines)
        {
            // Counted before reading, so the first line is 1; blank lines and remarks count too,
            // as in an editor.
            _line++;
            try
            {
                ReadLine(raw.Trim());
            }
            catch (Exception exception) when (exception is FormatException or IndexOutOfRangeException or ArgumentException)
            {
                // Code below indexes the words without checking their number, so a line that is
                // too short shows up here as an index or argument error. Those messages would tell
                // a writer nothing and are replaced; a FormatException already says what is wrong.
                var problem = exception is FormatException ? exception.Message : "something is missing; content/towns/README.md says what belongs into the line.";
                throw new ContentException(_file, _line, problem, raw.Trim());
            }
        }
        (_file, _line) = before;
    }

    /// <summary>"like GullQuay" stands for all lines of that town; what follows comes on top.</summary>
    private void ReadLike(string name)
    {
        var path = Path.Combine(_folder, name + ".town");
        // Checked here so that the fault is reported with the line that names the town.
        if (!File.Exists(path))
            throw new FormatException($"there is no town {name}.");
        // Everything lands where the "like" stands: a base, sea or spawn written after it replaces
        // that of the other town, one written before it is replaced.
        ReadTown(name, File.ReadLines(path));
    }

    private void ReadLine(string line)
    {
        // Comes before remarks are cut, so a "#" inside a table cell stays part of the text.
        if (line.StartsWith('|'))
        {
            ReadPlace(line);
            return;
        }
        if (line.StartsWith('#'))
            return;
        // A remark after content needs a blank before its "#"; without one the sign belongs to the
        // word.
        var remark = line.IndexOf(" #", StringComparison.Ordinal);
        if (remark >= 0)
            line = line[..remark];
        // The semicolon counts as a separator with a blank on both sides. Empty pieces fall away,
        // so a blank line has no parts and ends here.
        var parts = line.Split(" ; ", StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0)
            return;
        var word = parts[0].Split(' ')[0];
        // "tree 1,2 ; 3,4" calls ReadWord twice with "tree", first for 1,2 and then for 3,4. The
        // word has to be cut off the first part alone, since the others do not repeat it.
        for (var i = 0; i < parts.Length; i++)
            ReadWord(word, (i == 0 ? parts[0][word.Length..] : parts[i]).Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>
    /// t holds what follows the word, split at blanks. Words read with t[n] are required; those
    /// read through Word or Extra may be missing at the end.
    /// </summary>
    private void ReadWord(string word, string[] t)
    {
        switch (word)
        {
            // Floors and ramps take this value while they are read, so it has to stand above them;
            // those above it keep the earlier base.
            case "base": _plan.Base = Number(t[0]); break;
            case "like": ReadLike(t[0]); break;
            case "sea": _plan.Sea = Number(t[0]); break;
            case "spawn": _plan.Spawn = Spot(t[0]); break;
            case "hills": _plan.Hills.Add((Range(t[0]).From, Range(t[0]).To, Number(t[1]))); break;
            case "floor": Add(word, t[0], t[1], _plan.Base, Number(t[2]), t[3]); break;
            // The upper number is where one walks, and the plank hangs 0.3 below it: both "4" and
            // "0:4" give 3.7 to 4.
            case "bridge": Add("box", t[0], t[1], Range(t[2]).To - 0.3f, Range(t[2]).To, Word(t, 3, "plank")); break;
            case "box" or "cont" or "car": Add(word, t[0], t[1], Range(t[2]).From, Range(t[2]).To, t[3], Extra(t, 4)); break;
            case "house": AddHouse(Range(t[0]), Range(t[1]), Range(t[2]), Side(t[3]), t[4], Extra(t, 5)); break;
            case "row": ReadRow(t); break;
            case "ramp" or "stair": ReadRamp(word, t); break;
            // Optional words are known by position: to give a side, colour and extras must be
            // written before it.
            case "drum" or "cone" or "ball" or "star": AddDrum(word, t[0], Number(t[1]), Range(t[2]), Word(t, 3, "gold"), Extra(t, 4), Side(Word(t, 5, "S"))); break;
            case "posts":
                // Colour and heights come first, and all further words are centres of posts.
                foreach (var post in t[2..])
                    AddDrum("drum", post, 0.3f, Range(t[1]), t[0], "", TownSide.South);
                break;
            case "spiral": ReadSpiral(t); break;
            case "books": ReadBooks(t); break;
            case "hedge" or "fence" or "chain": ReadFence(word, t); break;
            case "rail" or "zip": ReadTrack(word, t); break;
            case "street": _plan.Streets.Add(new(word, t[0], Points(t[1..]))); break;
            case "line": _plan.Paint.Add(new(word, KnownColor(t[0]), Points(t[1..]))); break;
            case "bunting" or "lanterns" or "washing": _plan.Lines.Add(new(word, "", Points(t))); break;
            case "coins": ReadCoins(t, _plan.Coins); break;
            // Takes the jumps of routes that stand above. A route without a leg marked "^" has
            // none and is refused like an unknown one.
            case "arcs":
                foreach (var name in t)
                    _plan.Arcs.AddRange(_plan.Jumps.FindAll(jump => jump.Route == name) is { Count: > 0 } jumps ? jumps : throw new FormatException($"there is no route {name} with a jump."));
                break;
            // Must stay above the general "lights" case, which would read "all" as the name of a
            // rail. It moves the coins read so far; coins written below it stay coins.
            case "lights" when t is ["all"]:
                _plan.Lights.AddRange(_plan.Coins);
                _plan.Coins.Clear();
                _plan.HasLightsOnly = true;
                break;
            case "lights": ReadCoins(t, _plan.Lights); break;
            case "snow": _plan.HasSnow = true; break;
            case "route": ReadRoute(t[0].TrimEnd(':'), t[1..]); break;
            case "mark": _plan.Landmarks.Add((t[0], Point(t[1]))); break;
            case "tree": _plan.Trees.AddRange(Points(t)); break;
            case "lamp": _plan.Lamps.AddRange(Points(t)); break;
            case "prop": ReadProps(t[0], t[1..]); break;
            // Refused rather than skipped, so that a misspelt word does not leave a silent hole in
            // the town.
            default: throw new FormatException($"there is no word {word}.");
        }
    }

    /// <summary>
    /// For upright boxes: x and z come as ranges, heights as numbers already read.
    /// </summary>
    private TownSolid Add(string kind, string x, string z, float low, float high, string color, string options = "")
    {
        var (across, along) = (Range(x), Range(z));
        return Add(new()
        {
            Kind = kind,
            Color = color,
            Options = options,
            Line = _line,
            Min = new(across.From, low, along.From),
            Max = new(across.To, high, along.To),
        });
    }

    private TownSolid Add(TownSolid solid)
    {
        // Checked before the solid joins the plan. As all solids pass through here, a wrong colour
        // is reported with the line that wrote it.
        KnownColor(solid.Color);
        _plan.Solids.Add(solid);
        return solid;
    }

    /// <summary>
    /// The third range holds the heights of the slope's two ends, and either may be the higher. The
    /// body reaches from the base, or from the sixth word if there is one, up to the higher end:
    /// heights "3:0" give From 3, To 0 and a top at 3.
    /// </summary>
    private void ReadRamp(string word, string[] t)
    {
        var (x, z, (from, to)) = (Range(t[0]), Range(t[1]), Range(t[2]));
        var low = t.Length > 5 ? Number(t[5]) : _plan.Base;
        Add(new()
        {
            Kind = word,
            Form = TownForm.Ramp,
            Side = Side(t[3]),
            Color = Word(t, 4, "stone"),
            Line = _line,
            From = from,
            To = to,
            Min = new(x.From, low, z.From),
            Max = new(x.To, MathF.Max(from, to), z.To),
        });
    }

    /// <summary>
    /// Uses x and z of the center; the height comes from y alone. Min and Max are the square around
    /// the circle: radius 0.3 at 3,7 gives x from 2.7 to 3.3.
    /// </summary>
    private void AddDrum(string kind, string center, float radius, (float Low, float High) y, string color, string options, TownSide side)
    {
        var at = Point(center);
        Add(new()
        {
            Kind = kind,
            Form = TownForm.Drum,
            Color = color,
            Options = options,
            Side = side,
            Line = _line,
            Min = new(at.X - radius, y.Low, at.Z - radius),
            Max = new(at.X + radius, y.High, at.Z + radius),
        });
    }

    /// <summary>
    /// From and To carry the inner and outer radius here, while for a ramp they are heights.
    /// Whoever reads them must look at Form first.
    /// </summary>
    private void ReadSpiral(string[] t)
    {
        var (at, radius, y, angle) = (Point(t[0]), Range(t[1]), Range(t[2]), Range(t[3]));
        Add(new()
        {
            Kind = "spiral",
            Form = TownForm.Spiral,
            Color = Word(t, 4, "stone"),
            Line = _line,
            From = radius.From,
            To = radius.To,
            FromAngle = angle.From,
            ToAngle = angle.To,
            Min = new(at.X - radius.To, y.From, at.Z - radius.To),
            Max = new(at.X + radius.To, y.To, at.Z + radius.To),
        });
    }

    /// <summary>Houses side by side: their heights, each with s for a shop and g for a gable; - leaves a gap.</summary>
    private void ReadRow(string[] t)
    {
        var (x, z, ground, side) = (Range(t[0]), Range(t[1]), Number(t[2]), Side(t[3]));
        var (heights, colors) = (t[4].Split(','), t[5].Split(','));
        // The row runs across the direction in which its houses look, so that all of them face the
        // same street.
        var alongX = side is TownSide.South or TownSide.North;
        for (var i = 0; i < heights.Length; i++)
        {
            // The slot keeps its width and its turn in the colours.
            if (heights[i] == "-")
                continue;
            // Slots are equal shares of the whole: three heights over x 0:30 give 0:10, 10:20 and
            // 20:30.
            var (from, to) = ((float)i / heights.Length, (i + 1f) / heights.Length);
            var options = Extra(t, 6) + (heights[i].EndsWith('s') ? "shop" : "") + (heights[i].EndsWith('g') ? "gable" : "");
            var height = Height(i);
            // For heights 6,8,7 the first house gets 1, the second 0 and the third -1. If both
            // neighbours are higher, the next one wins.
            var step = Height(i + 1) > height ? 1 : Height(i - 1) > height ? -1 : 0;
            // Colours start over when there are fewer of them than slots. All houses of the row
            // stand on the same ground, and their heights are counted from there.
            AddHouse(alongX ? Part(x, from, to) : x, alongX ? z : Part(z, from, to), (ground, ground + height), side, colors[i % colors.Length], options, step);
        }

        // A gap or a place beyond the ends counts as 0, so it is not taken for a higher neighbour.
        float Height(int i) => i < 0 || i >= heights.Length || heights[i] == "-" ? 0 : Number(heights[i].TrimEnd('s', 'g'));
        static (float, float) Part((float From, float To) whole, float from, float to) => (float.Lerp(whole.From, whole.To, from), float.Lerp(whole.From, whole.To, to));
    }

    /// <param name="step">On which side the higher neighbour stands: a chimney beside it is the step up.</param>
    private void AddHouse((float From, float To) x, (float From, float To) z, (float From, float To) y, TownSide side, string color, string options, int step = 0)
    {
        var house = Add(new()
        {
            Kind = "house",
            Side = side,
            Color = color,
            Options = options,
            Line = _line,
            Min = new(x.From, y.From, z.From),
            Max = new(x.To, y.To, z.To),
        });
        // House, awning, gable and chimney become separate solids with the same line, so one
        // written house may put up to three entries into the plan.
        if (house.Has("shop"))
            AddAwning(house);
        if (house.Has("gable"))
        {
            // The roof slopes: nobody stands there, but cameras and riders meet it.
            Add(new() { Kind = "gable", IsHidden = true, Side = side, Line = _line, Min = house.Min with { Y = y.To }, Max = house.Max with { Y = y.To + 2.6f } });
            // Leaves before the chimney, which needs a flat roof to stand on.
            return;
        }
        // Both sides must be longer than 5: a house of 5 by 9 gets no chimney.
        if (house.Has("flush") || house.Size.X <= 5 || house.Size.Z <= 5)
            return;
        const float Half = 0.5f, Margin = 1.1f;
        // Stands 2 m from the back wall, away from the street, and 1.1 m from an end wall: the far
        // end if the next house is higher, else the near one. A house looking south over x 0:10
        // with step 1 has its chimney's middle at x 8.9.
        var (cx, cz) = side switch
        {
            TownSide.North => (step > 0 ? x.To - Margin : x.From + Margin, z.From + 2),
            TownSide.South => (step > 0 ? x.To - Margin : x.From + Margin, z.To - 2),
            TownSide.East => (x.From + 2, step > 0 ? z.To - Margin : z.From + Margin),
            _ => (x.To - 2, step > 0 ? z.To - Margin : z.From + Margin),
        };
        // Begins 0.2 inside the house, so that no gap shows at the roof.
        Add(new() { Kind = "chimney", Color = "brick", Line = _line, Min = new(cx - Half, y.To - 0.2f, cz - Half), Max = new(cx + Half, y.To + 1.5f, cz + Half) });
    }

    /// <summary>Awnings of shops can be walked on.</summary>
    private void AddAwning(TownSolid house)
    {
        const float Depth = 2, Inset = 0.3f;
        // Drawn in on all axes first; then the switch replaces the axis across the front, and the
        // height is set after it. What remains of the inset shortens the awning by 0.3 at each end
        // of the front.
        var (min, max) = (house.Min + new Vector3(Inset), house.Max - new Vector3(Inset));
        // Puts it outside the wall that the house looks from: a house looking south over x 0:10
        // and z 0:8 gets x 0.3:9.7 and z -2:0. South is towards smaller z and west towards smaller
        // x, as in Way.
        switch (house.Side)
        {
            case TownSide.South: (min.Z, max.Z) = (house.Min.Z - Depth, house.Min.Z); break;
            case TownSide.North: (min.Z, max.Z) = (house.Max.Z, house.Max.Z + Depth); break;
            case TownSide.West: (min.X, max.X) = (house.Min.X - Depth, house.Min.X); break;
            default: (min.X, max.X) = (house.Max.X, house.Max.X + Depth); break;
        }
        (min.Y, max.Y) = (house.Min.Y + 2.85f, house.Min.Y + 3);
        Add(new() { Kind = "awning", IsHidden = true, Side = house.Side, Line = _line, Min = min, Max = max });
    }

    /// <summary>Big books stick out of a wall, each 1.5 m above the last.</summary>
    private void ReadBooks(string[] t)
    {
        // The height written with the wall's point has no effect; the range of heights decides.
        var (wall, (low, high), outwards, along) = (Point(t[0]), Range(t[1]), Way(Side(t[2])), Way(Side(t[3])));
        string[] colors = ["red", "sun", "blue", "leaf"];
        // Stops short of the top, which is itself the last step up. From 0 to 6 there are books at
        // 1.5, 3 and 4.5; the one at 6 is left out, and the 0.1 keeps rounding from letting it in.
        for (var i = 0; low + 1.5f * (i + 1) < high - 0.1f; i++)
        {
            var top = low + 1.5f * (i + 1);
            // 0.7 outwards is half a book's depth, so its back touches the wall. Neighbours are
            // 2.6 apart along it, and with a length of 1.7 that leaves 0.9 between them.
            var center = wall + along * 2.6f * i + outwards * 0.7f;
            // Half sizes: 0.7 away from the wall and 0.85 along it, swapped when the wall faces
            // along z.
            var half = outwards.X != 0 ? new Vector3(0.7f, 0, 0.85f) : new Vector3(0.85f, 0, 0.7f);
            Add(new()
            {
                Kind = "book",
                Color = colors[i % 4],
                Side = Side(t[2]),
                Line = _line,
                Min = (center - half) with { Y = top - 0.36f },
                Max = (center + half) with { Y = top },
            });
        }
    }

    /// <summary>Pieces of one length with gaps of another: "5/3".</summary>
    private void ReadFence(string word, string[] t)
    {
        var (x, z, ground) = (Range(t[0]), Range(t[1]), Number(t[2]));
        // The longer side is the run and the shorter one the thickness; if both are equal it runs
        // along z.
        var alongX = x.To - x.From > z.To - z.From;
        var (from, to) = alongX ? x : z;
        // Without a pattern one piece of up to 999 m covers the whole run. A written pattern needs
        // both numbers.
        var pattern = Word(t, 3, "999/0").Split('/');
        // "5/3" over 0:20 gives 0:5, 8:13 and 16:20, the last one cut at the end. A rest of half a
        // metre or less gets no piece.
        for (var at = from; at < to - 0.5f; at += Number(pattern[0]) + Number(pattern[1]))
        {
            var end = MathF.Min(at + Number(pattern[0]), to);
            Add(new()
            {
                Kind = word,
                Color = word == "hedge" ? "pine" : "white",
                Line = _line,
                Min = new(alongX ? at : x.From, ground, alongX ? z.From : at),
                Max = new(alongX ? end : x.To, ground + (word == "fence" ? 0.9f : 0.8f), alongX ? z.To : end),
            });
        }
    }

    /// <summary>Each leg begins with how it is taken: > run, ^ jump, v drop, ~ ride, ! launch.</summary>
    private void ReadRoute(string name, string[] legs)
    {
        // The marks are taken off before the points are read; of them just "^" has a meaning
        // below, the others are for the reader of the list.
        var points = Points([.. legs.Select(static leg => leg.TrimStart('>', '^', 'v', '~', '!'))]);
        _plan.Routes.Add(new("route", name, points));
        // Starts at the second leg, as a jump needs a point to leave from. ">0,0 ^3,1,0 v5,0"
        // gives one jump, from 0,0,0 to 3,1,0.
        for (var i = 1; i < legs.Length; i++)
            if (legs[i].StartsWith('^'))
                _plan.Jumps.Add(new(name, points[i - 1], points[i]));
    }

    private void ReadTrack(string word, string[] t)
    {
        var (points, speed, isLoop) = (new List<Vector3>(), 0f, false);
        // After the name, points and options may be mixed: "v12" sets the speed, and "ring:"
        // replaces the points read so far.
        foreach (var part in t[1..])
            if (part.StartsWith('v'))
                speed = Number(part[1..]);
            else if (part.StartsWith("ring:", StringComparison.Ordinal))
                (points, isLoop) = (Ring(part[5..].Split(',')), true);
            else
                points.Add(Point(part));
        // TownPlay lays a collider between neighbouring points, so a track needs two of them.
        if (points.Count < 2)
            throw new FormatException($"{t[0]} needs a name, a start and an end.");
        _plan.Tracks.Add(new(word, t[0], points, speed, isLoop));
    }

    /// <summary>x, y, z, radius, and how deep the ring dips at two places.</summary>
    private static List<Vector3> Ring(string[] t)
    {
        var points = new List<Vector3>();
        // 49 points for 48 pieces: the last falls on the first again and closes the circle.
        for (var i = 0; i <= 48; i++)
        {
            var angle = i * MathF.Tau / 48;
            // The cosine equals sin(2 * angle), which peaks at 45 and 225 degrees; its negative
            // half is cut to 0, so there are two dips and not four. The fourth power narrows them:
            // at 22.5 degrees a quarter of the depth is left. Without a fifth number the ring is
            // level.
            var dip = t.Length > 4 ? Number(t[4]) * MathF.Pow(MathF.Max(0, MathF.Cos(angle * 2 - MathF.PI / 2)), 4) : 0;
            points.Add(new(Number(t[0]) + Number(t[3]) * MathF.Cos(angle), Number(t[1]) - dip, Number(t[2]) + Number(t[3]) * MathF.Sin(angle)));
        }
        return points;
    }

    /// <summary>
    /// Serves coins and the season's lights, which differ in the list they fill.
    /// </summary>
    private void ReadCoins(string[] t, List<TownTrack> rows)
    {
        // A comma in the first word means that all words are points of one row; otherwise all are
        // names of rails or wires.
        if (t[0].Contains(','))
        {
            rows.Add(new("coins", "", Points(t)));
            return;
        }
        foreach (var name in t)
        {
            // Finds tracks that stand above this line, so a rail has to be written before its
            // coins.
            var track = _plan.Tracks.Find(track => track.Name == name) ?? throw new FormatException($"there is no rail or wire {name}.");
            // Where the rider's middle passes: above a rail, below a wire.
            var lower = new Vector3(0, track.Kind == "zip" ? 1.6f : -0.45f, 0);
            // The offset is taken away, so the negative value of a rail lifts its coins by 0.45,
            // and those of a wire hang 1.6 lower.
            rows.Add(new("coins", name, [.. track.Points.Select(point => point - lower)]));
        }
    }

    private void ReadProps(string kind, string[] spots)
    {
        // Checked here, while the line is known, and before a single spot is added.
        if (!TownProps.Kinds.Contains(kind))
            throw new FormatException($"there is no prop {kind}; there are {string.Join(", ", TownProps.Kinds)}.");
        _plan.Props.AddRange(spots.Select(spot => (kind, Spot(spot))));
    }

    private void ReadPlace(string line)
    {
        var cells = line.Trim('|').Split('|', StringSplitOptions.TrimEntries);
        // Skips the head of the table, the dashes under it and rows of a single cell.
        if (cells.Length < 2 || cells[0] is "what" || cells[0].StartsWith('-'))
            return;
        // The kind is the first word without a comma or colon after it: "zone Otto" is of the kind
        // "zone", while the whole cell stays the name, from which others cut what they need.
        var kind = cells[0].Split(' ')[0].TrimEnd(',', ':');
        if (!Kinds.Contains(kind))
            throw new FormatException($"there is no {kind} to place; there are {string.Join(", ", Kinds)}.");
        var spots = new List<TownSpot>();
        var common = TownSide.South;
        // Runs beside spots and tells which of them wrote a side of their own.
        var own = new List<bool>();
        foreach (var word in cells[1].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word is "N" or "S" or "E" or "W")
                common = Side(word);
            else if (word.Count(letter => letter == ',') == 2)
            {
                spots.Add(Spot(word));
                own.Add(char.IsLetter(word[^1]));
            }
            else
                throw new FormatException($"{word} is no place; write x,y,z.");
        // Done after the loop because a lone letter may follow its places. "1,0,2 3,0,4W N" turns
        // the first to the north and leaves the second west. If there are several lone letters,
        // the last one counts.
        for (var i = 0; i < spots.Count; i++)
            if (!own[i])
                spots[i] = spots[i] with { Side = common };
        // A wall's colour is the last part of its third cell; it is read here just to have a wrong
        // one reported with this line.
        if (kind == "wall")
            KnownColor(Word(cells, 2).Split(", ")[^1]);
        // A row without a place is checked and then dropped, so whoever gets a TownPlace from here
        // may rely on Spots[0].
        if (spots.Count > 0)
            _plan.Places.Add(new(kind, cells[0], spots, Word(cells, 2), Word(cells, 3)) { File = _file, Line = _line });
    }

    /// <summary>
    /// For words that may be left out at the end of a line.
    /// </summary>
    private static string Word(string[] words, int at, string otherwise = "") => at < words.Length ? words[at] : otherwise;

    /// <summary>
    /// Checks each part but hands the text back whole, commas included. A missing word gives an
    /// empty text, which passes.
    /// </summary>
    private static string Extra(string[] words, int at)
    {
        var extra = Word(words, at);
        foreach (var part in extra.Split(',', StringSplitOptions.RemoveEmptyEntries))
            if (!Extras.Contains(part))
                throw new FormatException($"{part} is nothing that it can be; there are {string.Join(", ", Extras)}.");
        return extra;
    }

    /// <summary>A wrong one is found while the line is known.</summary>
    private static string KnownColor(string name)
    {
        // The colour it finds is not used; the call is made for the error on an unknown name.
        TownColors.Find(name);
        return name;
    }

    /// <summary>
    /// Reads a point as the decimal sign whatever the machine's language, and allows no thousands
    /// separators.
    /// </summary>
    private static float Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number
        : throw new FormatException($"{text} is no number.");

    private static (float From, float To) Range(string text)
    {
        // "2:6" gives 2 and 6, and a lone "4" gives 4 for both, which bridges and radii can use.
        // The order is kept as written, because ramps need it, so for the extent of a box the
        // smaller number must come first.
        var parts = text.Split(':');
        return (Number(parts[0]), Number(parts[^1]));
    }

    /// <summary>x,y,z or x,z on the ground.</summary>
    private static Vector3 Point(string text)
    {
        var parts = text.Split(',');
        return parts.Length == 2 ? new(Number(parts[0]), 0, Number(parts[1])) : new(Number(parts[0]), Number(parts[1]), Number(parts[2]));
    }

    private static List<Vector3> Points(string[] texts) => [.. texts.Select(Point)];

    /// <summary>
    /// "3,0,5W" stands at 3,0,5 and looks west; without a letter it looks south.
    /// </summary>
    private static TownSpot Spot(string text) =>
        char.IsLetter(text[^1]) ? new(Point(text[..^1]), Side(text[^1..])) : new(Point(text), TownSide.South);

    private static TownSide Side(string text) => text switch
    {
        "N" => TownSide.North,
        "S" => TownSide.South,
        "E" => TownSide.East,
        "W" => TownSide.West,
        _ => throw new FormatException($"{text} is no side; write N, S, E or W."),
    };

    /// <summary>
    /// The unit step towards a side, north being +z and east +x.
    /// </summary>
    private static Vector3 Way(TownSide side) => side switch
    {
        TownSide.North => Vector3.UnitZ,
        TownSide.South => -Vector3.UnitZ,
        TownSide.East => Vector3.UnitX,
        _ => -Vector3.UnitX,
    };
}
