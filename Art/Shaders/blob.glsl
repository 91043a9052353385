// The small dark spot that makes somebody stand on the ground.
#vertex
out vec4 tone;
void vertex() { tone = vec4(_GBShadowColor.rgb, _GBShadowColor.a*color.a); place(world(position) + vec3(0., _GBShadowOffset.x, 0.)); }

#fragment
in vec4 tone;
void fragment() { pixel = tone; }
