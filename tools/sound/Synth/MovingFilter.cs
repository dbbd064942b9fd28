namespace GameSound.Synth;

/// <summary>A state-variable filter whose cutoff moves; a harder stroke opens it a little more.</summary>
static class MovingFilter
{
    const double MiddleC = 261.63;

    public static void Apply(Layer layer, double pitch, double velocity, Span<float> samples)
    {
        var settled = layer.Cutoff * Math.Pow(pitch / MiddleC, layer.Track) * Math.Pow(2, (velocity - 0.7) * 1.2);
        var kind = layer.Filter;
        double low = 0, band = 0, a1 = 0, a2 = 0, a3 = 0, damp = 1 / layer.Resonance;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i % Voice.ControlFrames == 0)
            {
                var time = (double)i / StereoBuffer.Rate;
                var cutoff = settled * Math.Pow(2, layer.Open * Math.Exp(-time * 3 / layer.OpenTime));
                var g = Math.Tan(Math.PI * Math.Clamp(cutoff, 20, 18000) / StereoBuffer.Rate);
                a1 = 1 / (1 + g * (g + damp));
                a2 = g * a1;
                a3 = g * a2;
            }
            double input = samples[i], v3 = input - low;
            var v1 = a1 * band + a2 * v3;
            var v2 = low + a2 * band + a3 * v3;
            band = 2 * v1 - band;
            low = 2 * v2 - low;
            samples[i] = (float)(kind switch
            {
                FilterKind.Low => v2,
                FilterKind.Band => v1 * damp,
                _ => input - damp * v1 - v2,
            });
        }
    }
}
